using Wheelhouse.Cockpit;

namespace Wheelhouse.Battle;

/// <summary>The sticks of a room's expanded preview. As a cockpit they have mouse and keys for as long as they exist.</summary>
public sealed class PreviewControls : CockpitView;
