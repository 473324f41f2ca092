using Engine;

namespace Wheelhouse.Frame;

/// <summary>Handlers, alarms and listeners belong to the object whose method they call.</summary>
static class Owner
{
    /// <summary>Whether the object was destroyed, so that nobody wants to be called any more.</summary>
    public static bool OwnerIsGone(this Delegate callback) => callback.Target is ILive { Destroyed: true };
}
