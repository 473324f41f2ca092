namespace Wheelhouse.Connection;

/// <summary>How the robot is linked, as the connection's pages are told. The numbers are those of <see cref="Control.LinkMode"/>.</summary>
public enum QXWifiMode { AP = 0, SDR = 1, Station = 2, None = 4 }
