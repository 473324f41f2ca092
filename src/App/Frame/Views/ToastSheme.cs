namespace Wheelhouse.Frame;

/// <summary>What a toast is about. All but the last have an icon.</summary>
public enum ToastSheme { Sucess, Warning, Error, Normal }
