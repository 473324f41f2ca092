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
    string? mKey;
    int mPercent;

    protected override void OnCreate()
    {
        this.Bus(FUEventID.Event_UIChangeState, OnStateChange);
        this.Bus(FUEventID.Event_DownlaodProgress, OnUpdateDownloadProgress);
        EventMachine.SendEvent(FUEventID.Event_GetCurrentState);
        if (!mInfoBackground.Active) mInfoBackground.Get<Button>()!.First = false;   // later it would take the focus from the user
        mInfoStatusText.Node.Add<TextLanguages>().SetChangeCallback(ShowStatus);
    }

    void OnClick() => CommonEvents.OpenFirmwarePage();

    void OnStateChange(FirmwareUpgradeState state, bool userAsked)
    {
        if (state == m_currentState) return;
        m_currentState = state;
        mPercent = 0;
        mKey = state switch
        {
            HaveNewCfgDown => "firmware_upgrade_waitdown_title",
            Downloading when userAsked => DownloadingKey,
            WaitInstall => "firmware_upgrade_setting_label_upgrade",
            UpLoadtoDevice or DeviceUpgradeing or WaitDeviceReboot => "firmware_upgrade_setting_label_upgrading",
            _ => null,
        };
        mInfoBackground.Active = mKey is not null;
        mActionText.Active = state == HaveNewCfgDown;
        mInfoTipsLight.Blinks = state is Downloading or UpLoadtoDevice or DeviceUpgradeing;
        ShowStatus();
    }

    void OnUpdateDownloadProgress(float fraction)
    {
        if ((int)(fraction * 100) == mPercent) return;
        mPercent = (int)(fraction * 100);
        ShowStatus();
    }

    void ShowStatus()
    {
        if (mKey is null) return;
        string text = Languages.GetTextByKey(mKey);
        mInfoStatusText.Value = mKey == DownloadingKey ? $"{text} {mPercent}%" : text;
    }
}
