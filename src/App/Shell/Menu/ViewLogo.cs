using Wheelhouse.Frame;

namespace Wheelhouse.Shell;

/// <summary>Shows the program's sign while it starts.</summary>
public sealed class ViewLogo : UIView;
