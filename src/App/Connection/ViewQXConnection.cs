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

    /// <summary>Puts another layout in place of the one that shows.</summary>
    public void Load(string layout)
    {
        if (!layouts.Contains(layout))
        {
            Debuger.LogWarning($"There is no ConnectionLayout \"{layout}\", only {string.Join(", ", layouts)}");
            layout = layouts[0];
        }
        Node.GetAll<ConnectionLayout>().FirstOrDefault()?.Node.DestroyNow();
        Scene.Open(nameof(ViewQXConnection) + layout, Node);
    }

    protected override void OnCreate()
    {
        Load(Configuration.Current.ConnectionLayout);
        Own(new DriveScope(ControllerFactory.Current, locked: true));
        Debuger.Log("关闭控制");
        Toast.HideResidentMessage(true);
        controls.Held = true;
        this.Bus(CommonEventID.Event_Logic_StateEnter, Close);
    }

    protected override void OnDestroy()
    {
        Debuger.Log("恢复控制");
        Toast.HideResidentMessage(false);
        controls.Held = false;
    }
}
