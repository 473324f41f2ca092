using Engine;
using Wheelhouse.Control;

namespace Wheelhouse.Battle;

/// <summary>Gives the room's scene an arena with a robot for the preview, on machines that play with simulated robots.</summary>
public sealed class SimulatorRoom : Component
{
    protected override void OnCreate()
    {
        if (ControllerFactory.IsSimulated) Scene.Open("SimulatorRoomArena", Node);
    }
}
