using Wheelhouse.Control;
using Wheelhouse.Frame;

namespace Wheelhouse.Connection;

/// <summary>The page on which a robot is connected. It loads one of four layouts; whoever drove a robot waits meanwhile.</summary>
public sealed class ViewQXConnection : UIView
{
    /// <summary>The first is the usual one.</summary>
    static readonly string[] layouts = ["PCNew", "PC", "MobileNew", "Mobile"];

    readonly RobotLock controls = new();

    public static void Close() => CommonEvents.CloseView(ModuleType.MT_QXConnection);

    protected override void OnCreate()
    {
        Scene.Open(nameof(ViewQXConnection) + Layout(Configuration.Current.ConnectionLayout), Node);
        Own(new DriveScope(ControllerFactory.Current, locked: true));
        Debuger.Log("关闭控制");
        HideResidentMessage();
        controls.Held = true;
        this.Bus(CommonEventID.Event_Logic_StateEnter, Close);
    }

    protected override void OnDestroy()
    {
        Debuger.Log("恢复控制");
        controls.Held = false;
    }

    static string Layout(string wanted)
    {
        if (layouts.Contains(wanted)) return wanted;
        Debuger.LogWarning($"There is no ConnectionLayout \"{wanted}\", only {string.Join(", ", layouts)}");
        return layouts[0];
    }
}
