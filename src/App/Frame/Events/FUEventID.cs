namespace Wheelhouse.Frame;

/// <summary>
/// What the firmware system, its states and its screens tell each other.
/// A "release" is four values: string version, int bytes, string date, string note.
/// </summary>
public enum FUEventID
{
    /// <summary>[bool connected]</summary>
    Event_DeviceConectChange,

    Event_NetChange,

    /// <summary>[<see cref="CheckingState"/>]</summary>
    Event_GetServerCfgFinish,

    /// <summary>[<see cref="CheckingState"/>, string the robot's version after a success]</summary>
    Event_GetDeviceCfgFinish,

    Event_ReceiveDeviceCfg,
    Event_DownloadFinih,

    /// <summary>[float from 0 to 1, release], in every frame</summary>
    Event_DownlaodProgress,

    /// <summary>[bool the server answers]</summary>
    Event_GetServerConnectStatus,

    /// <summary>[string the package's path]</summary>
    Event_TarFinish,

    /// <summary>[int percent, release], in every frame</summary>
    Event_UploadProgress,

    /// <summary>[int, 0 for success]</summary>
    Event_UploadStatus,

    /// <summary>[int percent], in every frame</summary>
    Event_UpgradeProgress,

    /// <summary>[int, 1 for success]</summary>
    Event_UpgradeStatus,

    /// <summary>[int seconds left, int seconds in all]</summary>
    Event_DeviceReBootProgress,

    /// <summary>[int status]</summary>
    Event_DeviceReboot,

    /// <summary>[int percent]</summary>
    Event_DeviceBatteryChange,

    /// <summary>Asks for <see cref="Event_UIChangeState"/>.</summary>
    Event_GetCurrentState,

    /// <summary>Asks for <see cref="Event_GetDeviceCfgFinish"/>.</summary>
    Event_GetDeviceCfg,

    /// <summary>Asks for <see cref="Event_UIUpdateAppCacheVersion"/>.</summary>
    Event_GetAppCacheCfg,

    Event_AppCacheCfgFinish,
    Event_UI2Exit,

    /// <summary>[<see cref="FirmwareUpgradeState"/>, bool the user has asked for a download]</summary>
    Event_UIChangeState,

    /// <summary>[bool robot connected, release]</summary>
    Event_UILastVersionInfo,

    /// <summary>[release]</summary>
    Event_UIUpdateWaitDownInfo,

    /// <summary>[string hint]</summary>
    Event_UIUpdateWaitDownTips,

    /// <summary>[int battery percent, release]</summary>
    Event_UIUpdateWaitInstallInfo,

    /// <summary>[string version]</summary>
    Event_UIUpdateAppCacheVersion,

    Event_UIClickDown,
    Event_UIClickUpdate,

    /// <summary>Asks for <see cref="Event_GamePadAppFrimVersionInfo"/>.</summary>
    Event_UIGetGamePadAppFirmVersion,

    /// <summary>[bool upgrading, bool connected, string version, int 1 for a newer download, string its file]</summary>
    Event_GamePadAppFrimVersionInfo,
}

/// <summary>How far the question for the server's or the robot's release has come.</summary>
public enum CheckingState { Start, Checking, CheckFailed, CheckSuccece }

/// <summary>The steps from looking for new firmware to having it installed.</summary>
public enum FirmwareUpgradeState
{
    Initialize, LoadCheckingCfg, LastVersion, LoadCheckCfgFailed, HaveNewCfgDown, Downloading,
    WaitInstall, UpLoadtoDevice, DeviceUpgradeing, WaitDeviceReboot, End,
}
