namespace Wheelhouse.Cockpit;

/// <summary>The forms of the reticle, as the display settings keep them.</summary>
public enum ReticleType { RT_Round, RT_Cross }
