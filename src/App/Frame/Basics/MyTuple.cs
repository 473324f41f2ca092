namespace Wheelhouse.Frame;

/// <summary>A plain pair.</summary>
public readonly record struct MyTuple<T1, T2>(T1 Item1, T2 Item2);
