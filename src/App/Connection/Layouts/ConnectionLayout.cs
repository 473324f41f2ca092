using Wheelhouse.Frame;

namespace Wheelhouse.Connection;

/// <summary>One of the forms that the connection page can take.</summary>
public abstract class ConnectionLayout : UIView
{
    /// <summary>Whether a name or a password is being written. Whoever does that hasn't asked for a link yet.</summary>
    protected bool IsWriting => Node.GetAll<WiFiField>(hidden: false).Any(static entry => entry.IsUsed);
}
