using Engine;
using Wheelhouse.Cockpit;
using Wheelhouse.Frame;

namespace Wheelhouse.Maintenance;

/// <summary>
/// One tip. Besides its button, using what it shows closes it: a press in one of its holes, the key of a button there, or driving off.
/// </summary>
public sealed class TutorialViewItem : Component
{
    [At(".")] readonly Overlay overlay = null!;
    [At("TipPanel/Scrim")] readonly Spotlight scrim = null!;
    [At("TipPanel/Close")] readonly Node close = null!;

    TipHole[] holes = [];

    public bool IsAboutDriving { get; set; }

    public void OnCloseButtonClick()
    {
        if (Enabled) overlay.Hide();
    }

    protected override void OnCreate()
    {
        overlay.Hidden += Leave;
        holes = [.. Node.GetAll<TipHole>()];
        foreach (var hole in holes)
        {
            scrim.Holes.Add(hole.Node.Get<Image>()!);
            hole.Used += CloseAsUsed;
        }
        FindTargets();
    }

    protected override void OnUpdate(float seconds)
    {
        FindTargets();
        bool isUsed = Scene.Input.PointerDown is { } press && !scrim.Takes(press) || IsAboutDriving && Drives(InputDevice.Instance!);
        if (isUsed) CloseAsUsed();
    }

    /// <summary>Not while a loading page or another tip hides it: it would be gone unseen.</summary>
    void CloseAsUsed()
    {
        if (Enabled && Scene.Focus.IsReachable(close)) OnCloseButtonClick();
    }

    /// <summary>Leaves a picture that fades over the page, which can be used at once. The button would keep the focus there.</summary>
    void Leave()
    {
        Enabled = false;
        close.DestroyNow();
        Node.Get<PageFade>()!.Destroy();   // or it would come in once more
        Node.SetParent(UIViewRoot.Instance!.Node);
        Node.Active = true;
        PageFade.Out(Node);
        EventMachine.SendEvent(TutorialEventID.CloseButtonClick);
    }

    void FindTargets()
    {
        foreach (var hole in holes) hole.FindTarget();
    }

    static bool Drives(InputDevice input)
    {
        input.Read();
        return input.Keys.Moves || input.Pad.Move != default || input.Pad.Aim != default;
    }
}
