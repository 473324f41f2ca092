namespace Wheelhouse.Bridge;

/// <summary>What a text is that <see cref="PasswordCode"/> spells.</summary>
public enum ZylSendMessageType { SSID = 1, Password = 2, MultiCastIP = 4, LocalIP = 8 }
