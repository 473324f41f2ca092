namespace Wheelhouse.Lab.Web;

/// <summary>The channels on which values are pushed to pages. A page gets only those that are booked.</summary>
public enum WebViewSubscribeEventType
{
    RobotConnection,
    RobotConnectionType,
    RobotBatteryPercent,
    GamePadBatteryPercent,
    RobotSignalQuality,
    RobotAttitudeInfo,
    RobotGimbalAttitude,
    ScratchLog,
    ScratchBlockState,
    ScratchExecutionState,
    ScratchDidUpload,
    CodePageTypeDidChanged,
    ScratchErrorInfo,
    ToastInfo,
    OuputInfo,
    OnReceiveDsp,
    OnEnterProgramList,
}
