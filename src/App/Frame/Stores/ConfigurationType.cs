namespace Wheelhouse.Frame;

/// <summary>Whose rules a robot plays by.</summary>
public enum ConfigurationType { SinglePlayer = 1, MultiPlayer, LAB }
