/*
 * Connection changes, upgrade statuses and version replies lead to one event, which carries the
 * gamepad's state and how the cached module compares with the version last read. A status of 0
 * marks a restart; the next connection then counts as success, and the version is read again. The
 * upgrading flag lives in the upgrade controller, and while it is set, version replies are
 * dropped.
 */
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Frame.Languages;

namespace Wheelhouse.Maintenance;

/// <summary>Tells the settings whether the cache has newer firmware for the robot's gamepad, and the user how its upgrade went.</summary>
sealed class GamePadFirmware(SystemFirmwareUpgrade system)
{
    string mGamePadVersion = "00.00.00.00";
    bool mGamePadisConect, mGamePadRebooting;

    ZylFirmwareUpgradeController Channel => system.mFirmwareUpgradeController;

    public void OnGamePadConnect(bool connected)
    {
        Debuger.Log("SystemFirmwareUpgrade OnGamePadConnect");
        mGamePadisConect = connected;
        if (!connected)
        {
            UpdateGamePadVersionInfo();
            return;
        }
        // Both flags must fall before the pull below, or GamePadVersion would drop the reply and
        // the old version would stay.
        if (mGamePadRebooting && Channel.mGamePadIsUpgrading)
        {
            mGamePadRebooting = Channel.mGamePadIsUpgrading = false;
            Toast.Tell("firmware_upgrade_gamepad_suc", ToastSheme.Sucess);
        }
        system.mController.PullValue(ZylKeys.ZylVyrmekGamePadFirmwareVersion, GamePadVersion);
    }

    /// <param name="status">0 when it has taken the firmware and restarts.</param>
    public void OnGamePadUpgradeStatus(int status)
    {
        Debuger.Log($"OnGamePadUpgradeStatus:{status}");
        if (status == 0) mGamePadRebooting = Channel.mGamePadIsUpgrading = true;
        else if (status == ZylFirmwareUpgradeController.GamePadTimedOut)
            Toast.MakeMessage(GetTextByKey("firmware_upgrade_gamepad_timeout").Replace("{0}", $"{status}"), ToastSheme.Warning);
        else Prompts.Tell("firmware_upgrade_gamepad_faild_desc", "firmware_upgrade_gamepad_faild_title");
        UpdateGamePadVersionInfo();
    }

    public void UpdateGamePadVersionInfo()
    {
        var module = system.mAppFirmwareRelease is { isValid: true } release
            ? release.mModuleList.FirstOrDefault(static module => module.id == FirmwareModule.GamePadId)
            : null;
        EventMachine.SendEvent(FUEventID.Event_GamePadAppFrimVersionInfo, Channel.mGamePadIsUpgrading, mGamePadisConect, mGamePadVersion,
            FirmwareUtils.CompareVersion(module?.version ?? "0.0.0.0", mGamePadVersion), module?.filename ?? "");
    }

    void GamePadVersion(ZylResult result)
    {
        Debuger.Log($"GamePadVersion:{result.Value!.StringValue}");
        if (Channel.mGamePadIsUpgrading) return;
        mGamePadVersion = result.Value.StringValue;
        UpdateGamePadVersionInfo();
    }
}
