namespace Wheelhouse.Shell;

/// <summary>Usage figures about the installation. A figure's id is the member's name.</summary>
public enum APPEventID { qx_app_version, qx_app_device_type, qx_app_enter_menu_time }
