/*
 * Runs one popup from its opening animation to its removal. Creation subscribes to the bus and
 * starts the animation, and the status to show arrives afterwards as an event. When the opening
 * animation ends, or earlier if the gamepad returns, Close plays the closing one and then asks for
 * the view to be closed. Its destruction sends the event on which SystemGamePadStatus waits before
 * it opens another popup.
 */
using Engine;
using Wheelhouse.Frame;
using static Wheelhouse.Connection.GamePadStatusType;

namespace Wheelhouse.Connection;

/// <summary>A popup that comes down, says one thing about the robot's gamepad or battery, and leaves by itself.</summary>
public sealed class ViewGamePadStatus : UIView
{
    const string GamePad = "gamepad-variant", Robot = "car";

    [At(".")] readonly Animator animator = null!;
    [At(".")] readonly States looks = null!;
    [At("Popup/Disc/Image")] readonly Icon image = null!;
    [At("Popup/Text")] readonly Text text = null!;
    /// <summary>
    /// Stays None until the status event arrives; OnGamePadConnect needs it to know what the popup
    /// is saying.
    /// </summary>
    GamePadStatusType shown;

    protected override void OnCreate()
    {
        this.Bus(GamePadEventID.Event_UIOpenStatusType, OnUIOpen);
        this.Bus(CommonEventID.Event_UIView_Open, OnUIViewOpen);
        this.Bus(CommonEventID.Event_GamePadIsConnect, OnGamePadConnect);
        animator.Play("GamePadStatusOpen", Close);
    }

    /// <summary>A toast has the same place, and would hide it.</summary>
    protected override void OnUpdate(float seconds)
    {
        // The look is only ever switched on, so the popup doesn't jump back up when the toast
        // goes.
        if (UIViewRoot.Find<ViewToast>() is { IsShowing: true }) looks.Set("below", true);
    }

    /// <summary>
    /// Sent on destruction rather than after the animation, so the end is also reported when the
    /// view is removed in another way.
    /// </summary>
    protected override void OnDestroy() => EventMachine.SendEvent(GamePadEventID.Event_CloseAnimFinish);

    void OnUIOpen(GamePadStatusType status)
    {
        if (status == None) return;
        shown = status;
        (image.Symbol, string key, string look) = status switch
        {
            GamePadConnected => (GamePad, "gamepad_connect", "attached"),
            GamePadDisConnected => (GamePad, "gamepad_disconnect", "removed"),
            GamePadMouseConnected => ("mouse", "gamepad_mouse_connect", "attached"),
            GamePadMouseDisConnected => ("mouse", "gamepad_mouse_disconnect", "removed"),
            GamePadKeybordConnected => ("keyboard", "gamepad_keybord_connect", "attached"),
            GamePadKeybordDisConnected => ("keyboard", "gamepad_keybord_disconnect", "removed"),
            GamePadLowBattery => (GamePad, "gamepad_lowbattery", "battery"),
            DevicesLowBattery => (Robot, "device_lowbattery", "battery"),
            _ => (Robot, "device_lowestbattery", "battery"),
        };
        text.Key = $"popup_status_info_{key}";
        // "attached" is no state of its own: it switches both others off and leaves the basic
        // look.
        foreach (string one in (string[])["removed", "battery"]) looks.Set(one, one == look);
    }

    void OnUIViewOpen(ModuleType view)
    {
        // Puts the popup in front again when a tutorial opens over it.
        if (view == ModuleType.MT_Tutorial) Node.ToFront();
    }

    /// <summary>After a moment without the link the gamepad is back, too, and the next popup says so.</summary>
    void OnGamePadConnect(bool connected)
    {
        if (connected && shown == GamePadDisConnected) Close();
    }

    void Close() => animator.Play("GamePadStatusClose", () => Run(OnCloseAnimFinish()));

    /// <summary>
    /// Lets one frame pass after the closing animation before the view is closed.
    /// </summary>
    static IEnumerator<Wait> OnCloseAnimFinish()
    {
        yield return Wait.Frame;
        CommonEvents.CloseView(ModuleType.MT_GamePadStatus);
    }
}
