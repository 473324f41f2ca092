/*
 * Translates a message's path into an event and raises it twice, so that a listener can follow one
 * kind of message or all of them.
 */
using Wheelhouse.Frame;
using static Wheelhouse.Lab.Web.VirtualControlEvent;

namespace Wheelhouse.Lab.Web;

/// <summary>Repeats a page's messages on the bus, so that views can answer them without knowing the page.</summary>
public sealed class VisualControlAbstraction : VirtualMessageAbstraction
{
    public override void OnReceivedMessage(VirtualWebMessage message)
    {
        var raised = EventOf(message.Path);
        // For "stop" this also reaches the other executors, since their base class registers Stop
        // for the same event.
        EventMachine.SendEvent(raised, message);
        // Listeners to All get the specific event as first argument, to tell the messages apart.
        EventMachine.SendEvent(All, raised, message);
    }

    /// <summary>
    /// Matching is exact and case-sensitive; an unknown or missing path becomes Start.
    /// </summary>
    static VirtualControlEvent EventOf(string? path) => path switch
    {
        "save" => Save,
        "stop" => VirtualControlEvent.Stop,
        "complete" => Complete,
        "python" => PythonCode,
        "runBlock" => RunBlock,
        "goMenu" => GoProgramListMenu,
        "toggleWebPageFullScreen" => toggleWebPageFullScreen,
        "connectCar" => GoConnectCar,
        "playAudio" => PlayAudio,
        "bookBattery" => StartPushBatteryPercent,
        "closeBattery" => StopPushBatteryPercent,
        "bookWifiSignal" => StartPushWifiQuality,
        "closeWifiSignal" => StopPushWifiQuality,
        "bookCarStatus" => StartPushScratchState,
        "closeCarStatus" => StopPushScratchState,
        "bookConnectStatus" => StartPushConnectionStatus,
        "closeConnectionStatus" => StopPushConnectionStatus,
        "goHome" => GoHome,
        "loginExpired" => loginExpired,
        "goProgramEditPage" => GoProgramEditPage,
        "goGuideMenu" => GoGuideMenu,
        _ => Start,
    };
}
