using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;

namespace Wheelhouse.Settings;

/// <summary>The row on the firmware of the robot's gamepad. It is hidden while there is no gamepad.</summary>
public sealed class GamePadFirmwareRow : Component
{
    const string Upgrading = "setting_system_gamepad_firmware_upgradding";

    string mGamePadeFirmwarePath = "";

    /// <param name="comparison">1 when the downloaded firmware is newer than the gamepad's.</param>
    /// <param name="file">The name of that firmware's file.</param>
    public void Show(bool upgrading, bool connected, string version, int comparison, string file)
    {
        mGamePadeFirmwarePath = file;
        Node.Active = upgrading || connected;
        if (!Node.Active) return;
        var name = Node.Get<Text>("Head/Hint");
        (name.Node.Get<TextLanguages>() ?? name.Node.Add<TextLanguages>())
            .SetChangeCallback(() => name.Value = Languages.GetTextByKey("setting_system_gamepad_firmware_desc").Replace("XXX", version));
        string? status = upgrading ? Upgrading
            : comparison == 1 ? null
            : "setting_system_gamepad_firmware_lastvesion";
        ShowStatus(status);
    }

    /// <param name="key">Null offers the update.</param>
    void ShowStatus(string? key)
    {
        Node["Status"].Active = key is null;
        Node["newStatus"].Active = key is not null;
        Node.Get<Text>("newStatus").Key = key;
    }

    void OnUpgradeGamePad() => RobotPrompts.Ask("setting_system_gamepad_upgrade_popup", "setting_system_gamepad_upgrade_popup_title",
        Upgrade, "setting_system_gamepad_upgrade_popup_upgrade_btn", "setting_system_gamepad_upgrade_popup_cancel_btn");

    void Upgrade()
    {
        ZylFirmwareUpgradeController.Instance.SendStartGamePadFirmwareUpgrade(mGamePadeFirmwarePath);
        ShowStatus(Upgrading);
        Toast.Tell("setting_system_gamepad_upgrade_start_toast", ToastSheme.Sucess);
    }
}
