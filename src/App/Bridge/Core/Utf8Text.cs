using System.Text;

namespace Wheelhouse.Bridge;

/// <summary>Texts as the application reads them: UTF-8 and a NUL.</summary>
public static class Utf8Text
{
    /// <returns>The bytes written; 0 when they don't fit.</returns>
    public static int Write(this ReadOnlySpan<char> text, Span<byte> to)
    {
        if (!Encoding.UTF8.TryGetBytes(text, to, out int length) || length == to.Length) return 0;
        to[length] = 0;
        return length + 1;
    }
}
