namespace Wheelhouse.Frame;

/// <summary>Shows the program's sign for four seconds.</summary>
public sealed class ViewLogo : UIView;
