using Engine;
using Wheelhouse.Cockpit;
using Wheelhouse.Control;
using Wheelhouse.Frame;

namespace Wheelhouse.Maintenance;

/// <summary>Holds the tips that are showing, one over the other. Over a cockpit the robot waits and the pointer is free.</summary>
public sealed class ViewTutorial() : TransientView(ModuleType.MT_Tutorial)
{
    const string Prefix = "TutorialView";

    readonly Stack<StatisticType> viewStack = [];
    DriveScope? standstill;

    public override bool IsSeeThrough => true;

    protected override void OnCreate()
    {
        base.OnCreate();
        this.Bus(TutorialEventID.TutorialViewOpen, OnTutorialViewType);
        this.Bus(TutorialEventID.CloseButtonClick, OnCloseButtonClick);
    }

    /// <summary>A tip opens together with its cockpit, which takes the controls only in its first frame.</summary>
    protected override void OnUpdate(float seconds)
    {
        if (standstill is not null || !StandaloneControl.IsShowkeyboardShortcuts) return;
        standstill = Own(new DriveScope(ControllerFactory.Current, locked: true));
        StandaloneControl.Instance!.SuspendFor(this);
    }

    void OnTutorialViewType(StatisticType tip)
    {
        Debuger.Log($"OnTutorialViewType:{tip}");
        if (viewStack.Contains(tip)) return;   // one close would leave an entry behind, and the view for ever
        viewStack.Push(tip);
        Run(Add(tip));
    }

    /// <summary>The page beneath is complete by the end of the frame.</summary>
    IEnumerator<Wait> Add(StatisticType tip)
    {
        yield return Wait.EndOfFrame;
        if (IsAboutGamepad(tip)) StatisticManager.Set([StatisticType.SingleMoveAndControl, StatisticType.GamePadConnect], 1);
        var node = Scene.Open(Prefix + TemplateOf(tip), Node);
        node.Name = Prefix + tip;
        node.Add<PageFade>();
        node.Add<TutorialViewItem>().IsAboutDriving = tip is StatisticType.SingleMoveAndControl or StatisticType.GamePadConnect;
    }

    /// <summary>
    /// Whether a tip is about the gamepad. Whoever holds one gets the same tip on driving as whoever has just connected one.
    /// </summary>
    static bool IsAboutGamepad(StatisticType tip) => tip == StatisticType.GamePadConnect
        || tip == StatisticType.SingleMoveAndControl
        && InputDevice.Instance!.Type is not (ControllerType.CT_Touchscreen or ControllerType.CT_MouseKeyboard);

    /// <summary>The template of a tip. Each device has a driving tip of its own.</summary>
    static string TemplateOf(StatisticType tip) => IsAboutGamepad(tip) ? $"{StatisticType.GamePadConnect}"
        : tip == StatisticType.SingleMoveAndControl && InputDevice.Instance!.Type == ControllerType.CT_MouseKeyboard ? $"{tip}PC"
        : $"{tip}";

    void OnCloseButtonClick()
    {
        viewStack.TryPop(out _);
        if (viewStack.Count == 0) Close();
    }
}
