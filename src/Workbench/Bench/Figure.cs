namespace Wheelhouse.Workbench;

/// <summary>One result of a bench case. A value above its limit fails the bench.</summary>
public sealed record Figure(string Name, double Value, double? Limit = null);
