using Wheelhouse.Frame;

namespace Wheelhouse.Accounts;

/// <summary>The account module's system. Its page needs none, so it does nothing and nothing starts it.</summary>
public sealed class SystemAccount : ISystem;
