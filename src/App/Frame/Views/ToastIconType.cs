namespace Wheelhouse.Frame;

/// <summary>The icon before a toast's text.</summary>
public enum ToastIconType { None, Sucess, Warning, Error }
