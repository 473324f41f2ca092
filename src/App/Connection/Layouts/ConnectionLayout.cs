using Wheelhouse.Frame;

namespace Wheelhouse.Connection;

/// <summary>One of the forms that the connection page can take.</summary>
public abstract class ConnectionLayout : UIView
{
    /// <summary>Whether a name or a password is being written. A link that comes meanwhile was only lost for a moment.</summary>
    protected bool IsWriting => Node.GetAll<WiFiField>(hidden: false).Any();
}
