using Wheelhouse.Frame;

namespace Wheelhouse.Connection;

/// <summary>One of the forms that the connection page can take.</summary>
public abstract class ConnectionLayout : UIView;
