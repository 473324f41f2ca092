namespace Wheelhouse;

/// <summary>The configuration can't be read or written. The message names its file and says why.</summary>
public sealed class ConfigurationException(string message) : Exception(message);
