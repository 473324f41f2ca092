using System.Text;

namespace Wheelhouse.Workbench;

/// <summary>A changed copy of a sample.</summary>
/// <param name="Good">What was changed: the plain input, or now and then that with its cipher or frame.</param>
/// <param name="Bytes">What the program gets.</param>
public sealed record Copy(Sample Sample, byte[] Good, byte[] Changed, byte[] Bytes)
{
    const int Shown = 1500, Context = 80;

    /// <summary>Printable ASCII as it is, other bytes as \xNN. A long one is shown from shortly before its first change.</summary>
    public override string ToString()
    {
        int start = Changed.Length <= Shown ? 0 : Math.Max(0, Changed.AsSpan().CommonPrefixLength(Good) - Context);
        var text = new StringBuilder($"{Sample.Name}, {Changed.Length} bytes{(start > 0 ? $", from {start}" : "")}: ");
        foreach (byte part in Changed.Skip(start).Take(Shown)) text.Append(part is >= 32 and < 127 ? $"{(char)part}" : $"\\x{part:X2}");
        return text.ToString();
    }
}
