using Engine;
using Wheelhouse.Frame;
using static Wheelhouse.Frame.FirmwareUpgradeState;
using static Wheelhouse.Frame.FUEventID;

namespace Wheelhouse.Maintenance;

/// <summary>The settings' row on the robot's firmware: the versions of robot and cache, and what there is to do.</summary>
public sealed class FirmwareUpgradeSettingInfo : Component
{
    const string NoRobot = "N/A";

    [At("Head/Hint")] readonly Text mVersions = null!;
    [At("State")] readonly Node mStateTip = null!;
    [At("State/ImageTips")] readonly StatusLight mInfoTipsLight = null!;
    [At("State/Textversion")] readonly Text mInfoStatusText = null!;
    string mDeviceVersion = NoRobot, mAppDownVersion = FirmwareRelease.NoVersion;

    /// <summary>The key of the tip; null for none.</summary>
    string? mStateTipsText;

    string mAppCacheVersion => Label(mAppDownVersion == FirmwareRelease.NoVersion ? "not_down" : "cache", mAppDownVersion);

    protected override void OnCreate()
    {
        this.Bus(Event_UIChangeState, OnStateChange);
        this.Bus(Event_GetDeviceCfgFinish, OnGetDeviceCfgEvent);
        this.Bus(Event_UIUpdateAppCacheVersion, OnGetAppCacheCfgEvent);
        EventMachine.SendEvent(Event_GetCurrentState);
        EventMachine.SendEvent(Event_GetDeviceCfg);
        EventMachine.SendEvent(Event_GetAppCacheCfg);
        mVersions.Node.Add<TextLanguages>().SetChangeCallback(UpdateStateTips);
    }

    void OnClick() => CommonEvents.OpenFirmwarePage();

    void OnStateChange(FirmwareUpgradeState state)
    {
        mStateTipsText = state switch
        {
            Initialize or LoadCheckingCfg => "firmware_upgrade_setting_label_checking",
            HaveNewCfgDown => "firmware_upgrade_setting_label_down",
            Downloading => "firmware_upgrade_setting_label_downing",
            WaitInstall => "firmware_upgrade_setting_label_upgrade",
            _ => null,
        };
        UpdateStateTips();
        mInfoTipsLight.Blinks = state is LoadCheckingCfg or Downloading;
    }

    void OnGetDeviceCfgEvent(CheckingState state, string? version)
    {
        mDeviceVersion = state == CheckingState.CheckSuccece ? version! : NoRobot;
        UpdateStateTips();
    }

    void OnGetAppCacheCfgEvent(string version)
    {
        mAppDownVersion = version;
        UpdateStateTips();
    }

    void UpdateStateTips()
    {
        mStateTip.Active = mStateTipsText is not null;
        mInfoStatusText.Key = mStateTipsText;
        string robot = mDeviceVersion == NoRobot ? Languages.GetTextByKey("single_device_not_connect") : Label("robot", mDeviceVersion);
        mVersions.Value = $"{robot} · {mAppCacheVersion}";
    }

    static string Label(string name, string version) =>
        Languages.GetTextByKey($"firmware_upgrade_setting_label_{name}").Replace("{0}", version);
}
