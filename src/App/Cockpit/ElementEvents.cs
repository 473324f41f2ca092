using System.Numerics;
using Wheelhouse.Frame;

namespace Wheelhouse.Cockpit;

/// <summary>Sends and reads the cockpit's events of several values, so that their order is written here alone.</summary>
public static class ElementEvents
{
    /// <summary>A pointer went down or up on the area of a stick.</summary>
    public static void Touch(ElementEventID stick, bool down, Vector2 place) => EventMachine.SendEvent(stick, down, place);
}
