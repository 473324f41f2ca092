using Engine;
using Wheelhouse.Frame;
using static Wheelhouse.Frame.FirmwareUpgradeState;

namespace Wheelhouse.Maintenance;

/// <summary>The badge that says when there is something to do about firmware, and leads to its page.</summary>
public sealed class FirmwareUpgradeInfo : Component
{
    const string DownloadingKey = "firmware_upgrade_setting_label_downing";

    [At("ImageBg")] readonly Node mInfoBackground = null!;
    [At("ImageBg/ImageTips")] readonly StatusLight mInfoTipsLight = null!;
    [At("ImageBg/TextStatus")] readonly Text mInfoStatusText = null!;
    [At("ImageBg/ActionText")] readonly Node mActionText = null!;
    FirmwareUpgradeState m_currentState;
    int mPercent;

    protected override void OnCreate()
    {
        this.Bus(FUEventID.Event_UIChangeState, OnStateChange);
        this.Bus(FUEventID.Event_DownlaodProgress, OnUpdateDownloadProgress);
        EventMachine.SendEvent(FUEventID.Event_GetCurrentState);
    }

    void OnClick() => EventMachine.SendEvent(CommonEventID.Event_Logic_FirmwareUpgrade, true);

    void OnStateChange(FirmwareUpgradeState state, bool userAsked)
    {
        if (state == m_currentState) return;
        m_currentState = state;
        string? key = state switch
        {
            HaveNewCfgDown => "firmware_upgrade_waitdown_title",
            Downloading when userAsked => DownloadingKey,
            WaitInstall => "firmware_upgrade_setting_label_upgrade",
            UpLoadtoDevice or DeviceUpgradeing or WaitDeviceReboot => "firmware_upgrade_setting_label_upgrading",
            _ => null,
        };
        mInfoBackground.Active = key is not null;
        mActionText.Active = state == HaveNewCfgDown;
        mInfoStatusText.Key = key;
        mInfoTipsLight.Blinks = state is Downloading or UpLoadtoDevice or DeviceUpgradeing;
        if (state == Downloading) ShowPercent(0);
    }

    void OnUpdateDownloadProgress(float fraction)
    {
        if ((int)(fraction * 100) != mPercent) ShowPercent((int)(fraction * 100));
    }

    void ShowPercent(int value) => (mPercent, mInfoStatusText.Value) = (value, $"{Languages.GetTextByKey(DownloadingKey)} {value}%");
}
