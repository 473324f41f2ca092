using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;

namespace Wheelhouse.Settings;

/// <summary>A tab's page. It lives, shown or hidden, until the settings close.</summary>
public abstract class SettingPage : Component
{
    /// <summary>Where its rows are.</summary>
    protected const string Rows = "Viewport/Content/";

    protected IControl mControl { get; } = ControllerFactory.Current;

    /// <summary>Battles and the lab decide about speed, lights and firmware themselves.</summary>
    protected bool IsRobotFree => mControl.GetCurrState() is ZylAppPage.Main or ZylAppPage.SinglePlayer;

    /// <summary>The settings' frame, which holds the dialogs that cover all of it.</summary>
    protected Node Frame => Node.Parent!.Parent!;

    /// <summary>Asks the robot once; an answer that finds the page gone is dropped.</summary>
    protected void Pull<T>(ZylKeys key, Action<T> answer) => mControl.PullValue(key, (T value) =>
    {
        if (!Destroyed) answer(value);
    });
}
