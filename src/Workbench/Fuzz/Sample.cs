namespace Wheelhouse.Workbench;

/// <summary>One good input of a <see cref="Reader"/>, and the way into the program for its changed copies.</summary>
/// <param name="Name">Says in a report where the input went: a key, a path, a file.</param>
/// <param name="Plain">The input without its cipher or frame.</param>
/// <param name="Feed">Hands a copy to the running program, and tells whether that accepted it.</param>
public sealed record Sample(string Name, byte[] Plain, Func<byte[], bool> Feed)
{
    /// <summary>Puts cipher or frame round a copy, so that changes get past them.</summary>
    public Func<byte[], byte[]>? Wrap { get; init; }

    /// <summary>Leaves a copy where the stopped program finds it after its next start.</summary>
    public Action<byte[]>? Plant { get; init; }

    /// <summary>Whether it is drawn seldom, because it is costly or ends what the other samples need.</summary>
    public bool IsRare { get; init; }
}
