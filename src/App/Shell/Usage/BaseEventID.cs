namespace Wheelhouse.Shell;

/// <summary>Usage figures about what is used, and for how long. A figure's id is the member's name.</summary>
public enum BaseEventID
{
    qx_app_main_function_usage,
    qx_app_module_stay_duration,
    qx_app_function_stay_duration,
    qx_app_wifi_mode,
    qx_app_wifi_mode_duration,
    qx_app_single_shoot,
    qx_app_page,
    qx_app_battle_start,
    qx_app_battle_function_usage,
}
