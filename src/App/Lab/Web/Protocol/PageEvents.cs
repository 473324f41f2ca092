namespace Wheelhouse.Lab.Web;

/// <summary>The messages of pages on the bus, for the views around them. Each carries its <see cref="VirtualWebMessage"/>.</summary>
public enum VirtualControlEvent
{
    /// <summary>Sent for every message of a page that has no event of its own, too.</summary>
    Start,
    Save, Stop, Complete, PythonCode, RunBlock, GoProgramListMenu, toggleWebPageFullScreen, GoConnectCar, PlayAudio,
    StartPushBatteryPercent, StopPushBatteryPercent, StartPushWifiQuality, StopPushWifiQuality,
    StartPushScratchState, StopPushScratchState, StartPushConnectionStatus, StopPushConnectionStatus,

    /// <summary>The page wants to leave. The event has no message when a view sends it.</summary>
    GoHome,
    loginExpired, GoProgramEditPage, GoGuideMenu,

    /// <summary>[event, message]: after each of the others.</summary>
    All,
}

/// <summary>The robot reports that a program is running, or has ended.</summary>
public enum VirtualRealControlEvent { Start, Complete }

/// <summary>A page has finished loading.</summary>
public enum WebViewControlEventType { CodePageDidLoad, CoursePageDidLoad }
