using System.Buffers;
using System.Text;
using System.Text.Unicode;

namespace Wheelhouse.Frame;

/// <summary>Tells how a text file is encoded.</summary>
public static class StringHelpers
{
    /// <summary>"utf-8", "utf-16BE", "utf-16" for little-endian, or "none".</summary>
    public static string GetFileEncodeType(string filename) => GetFileEncodeType(File.ReadAllBytes(filename));

    /// <summary>How a file's bytes are encoded, by the names that a file itself gets.</summary>
    public static string GetFileEncodeType(byte[] content) => content switch
    {
        _ when IsUTF8Bytes(content) => Encoding.UTF8.WebName,
        [0xEF, 0xBB, 0xBF, ..] => Encoding.UTF8.WebName,
        [0xFE, 0xFF, 0x00, ..] => Encoding.BigEndianUnicode.WebName,
        [0xFF, 0xFE, 0x41, ..] => Encoding.Unicode.WebName,
        _ => "none",
    };

    /// <exception cref="InvalidDataException">The data ends within a character.</exception>
    public static bool IsUTF8Bytes(byte[] data)
    {
        if (Utf8.IsValid(data)) return true;
        var status = Utf8.ToUtf16(data, new char[data.Length], out _, out _, replaceInvalidSequences: false, isFinalBlock: false);
        return status == OperationStatus.NeedMoreData ? throw new InvalidDataException("非预期的byte格式") : false;
    }
}
