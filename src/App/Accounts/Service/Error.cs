namespace Wheelhouse.Accounts;

/// <summary>An error as a platform's network layer describes it. That of .NET throws instead.</summary>
public sealed record Error(long _reserved, int _code, string? _domain, IReadOnlyDictionary<string, object?>? _userInfo);
