/*
 * Holds the slots through which firmware reports leave the controller, with methods to fill and
 * empty them. A slot is read when the report's turn comes on the main thread, not when its event
 * arrives, so a callback removed in between is not called and one added in between is. Removing
 * takes no argument and empties the slot whoever filled it, so an owner that cleans up late also
 * removes its successor's callback. A report that finds its slot empty is not kept for later.
 */
namespace Wheelhouse.Bridge;

/// <summary>Each kind of report has room for one callback: adding replaces the one before.</summary>
public sealed partial class ZylFirmwareUpgradeController
{
    Action<string>? mCfgCallback;
    Action<int>? mCfgStatusCallback;
    Action<int>? mTransformCallback;
    Action<int>? mTransformStatusCallback;
    /// <summary>
    /// Fed by ZylFirmwareUpgradeUpgradeSatus, although that name speaks of a status; the end status
    /// goes to the next field.
    /// </summary>
    Action<int>? mUpgradeProgressCallback;
    /// <summary>
    /// Reached only through OnUpgradeStatus, which passes one end status and then none until
    /// ResetReceiveUpgradeResult runs.
    /// </summary>
    Action<int>? mUpgradeStatusCallback;
    Action<int>? mUpgradeRebootCallback;
    Action? mDeviceRequestUpgradeCallback;
    /// <summary>
    /// Gets GamePadTimedOut from the clock as well as the reported end status.
    /// </summary>
    Action<int>? mGamePadUpgradeStatusCallback;
    Action<int>? mZylFirmwareUpgradeGetFirmwareLogResultCallback;

    public void AddFirmwareUpgradeCfgCallback(Action<string> callback) => mCfgCallback = callback;
    public void RemoveFirmwareUpgradeCfgCallback() => mCfgCallback = null;

    public void AddFirmwareUpgradeCfgStatusCallback(Action<int> callback) => mCfgStatusCallback = callback;
    public void RemoveFirmwareUpgradeCfgStatusCallback() => mCfgStatusCallback = null;

    public void AddFirmwareUpgradeTransforCallback(Action<int> callback) => mTransformCallback = callback;
    public void RemoveFirmwareUpgradeTransforCallback() => mTransformCallback = null;

    public void AddFirmwareUpgradeTransforStatusCallback(Action<int> callback) => mTransformStatusCallback = callback;
    public void RemoveFirmwareUpgradeTransforStatusCallback() => mTransformStatusCallback = null;

    public void AddFirmwareUpgradeProgressCallback(Action<int> callback) => mUpgradeProgressCallback = callback;
    public void RemoveFirmwareUpgradeProgressCallback() => mUpgradeProgressCallback = null;

    public void AddFirmwareUpgradeStatusCallback(Action<int> callback) => mUpgradeStatusCallback = callback;
    public void RemoveFirmwareUpgradeStatusCallback() => mUpgradeStatusCallback = null;

    public void AddFirmwareUpgradeRebootCallback(Action<int> callback) => mUpgradeRebootCallback = callback;
    public void RemoveFirmwareUpgradeRebootCallback() => mUpgradeRebootCallback = null;

    public void AddFirmwareUpgradeDeviceRequestUpgradeCallback(Action callback) => mDeviceRequestUpgradeCallback = callback;
    public void RemoveFirmwareUpgradeDeviceRequestUpgradeCallback() => mDeviceRequestUpgradeCallback = null;

    public void AddGamePadFirmwareUpgradeStatusCallback(Action<int> callback) => mGamePadUpgradeStatusCallback = callback;
    public void RemoveGamePadFirmwareUpgradeStatusCallback() => mGamePadUpgradeStatusCallback = null;

    public void AddZylFirmwareUpgradeGetFirmwareLogResultCallback(Action<int> callback) =>
        mZylFirmwareUpgradeGetFirmwareLogResultCallback = callback;
    public void RemoveZylFirmwareUpgradeGetFirmwareLogResultCallback() => mZylFirmwareUpgradeGetFirmwareLogResultCallback = null;
}
