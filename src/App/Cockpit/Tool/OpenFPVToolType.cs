namespace Wheelhouse.Cockpit;

/// <summary>What the drive page was opened for.</summary>
public enum OpenFPVToolType { EReticleSettingView, EOther }
