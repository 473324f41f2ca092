using System.Globalization;
using Wheelhouse.Frame;

namespace Wheelhouse.Maintenance;

/// <summary>Chooses the advice after a failed transfer. One make of phone sends past the robot's Wi-Fi while carrier data is on.</summary>
public static class TransferFailure
{
    const int LastSoundSystem = 8;

    /// <summary>The text keys of the prompt.</summary>
    public static (string Text, string Button) Keys(string model, string system, Reachability network) =>
        PrefersCarrier(model, system, network)
            ? ("setting_system_firmwareupgrade_fail_desc", "setting_display_coordinate_ok_btn")
            : ("firmware_upgrade_install_popup_trans_error_desc", "firmware_upgrade_install_popup_trans_error_retry_btn");

    static bool PrefersCarrier(string model, string system, Reachability network)
    {
        if (!model.Contains("HUAWEI", StringComparison.Ordinal)) return false;
        Debuger.Log("[VTL] Device Type: HUAWEI");
        int major = MajorVersion(system);
        Debuger.Log($"[VTL] Device OS Version: {major}");
        if (major <= LastSoundSystem) return false;
        if (network != Reachability.Carrier) Debuger.Log($"[VTL] NetworkReachability: {network}");
        return network == Reachability.Carrier;
    }

    static int MajorVersion(string system)
    {
        foreach (string word in system.Split(' '))
            if (int.TryParse(word.Split('.')[0], CultureInfo.InvariantCulture, out int major)) return major;
        return 0;
    }
}
