namespace Wheelhouse.Frame;

/// <summary>Shows the program's sign while it starts.</summary>
public sealed class ViewLogo : UIView;
