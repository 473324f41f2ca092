namespace Wheelhouse.Settings;

/// <summary>The tabs of the settings, from the top down.</summary>
public enum ESettingViewType { SettingView_Device, SettingView_Connect, SettingView_Display, SettingView_Control, SettingView_System }
