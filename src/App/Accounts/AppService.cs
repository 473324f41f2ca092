namespace Wheelhouse.Accounts;

/// <summary>The base of the classes through which screens reach a service.</summary>
public abstract class AppService;
