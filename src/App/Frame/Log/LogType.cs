namespace Wheelhouse.Frame;

/// <summary>How grave a message of the log is.</summary>
public enum LogType { Error, Assert, Warning, Log, Exception }
