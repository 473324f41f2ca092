using System.Text;
using Newtonsoft.Json;
using Wheelhouse.Frame;

namespace Wheelhouse.Bridge;

/// <summary>Texts as the device library has them: UTF-8 up to a NUL, often JSON.</summary>
public static class ZylTextCoding
{
    public static string StringFromPtr(this ReadOnlySpan<byte> data)
    {
        int end = data.IndexOf((byte)0);
        return Encoding.UTF8.GetString(end < 0 ? data : data[..end]);
    }

    /// <summary>The library takes UTF-8 on every system, so there is nothing to convert.</summary>
    public static string ToAnsiString(string text) => text;

    /// <summary>Reads a value from JSON. Null, and an error in the log, when the text is something else.</summary>
    public static T? FromJson<T>(string text, string complaint) where T : class
    {
        try
        {
            if (NoNullEntries.Serializer.Deserialize<T>(new JsonTextReader(new StringReader(text))) is { } read) return read;
        }
        catch (JsonException) { }
        Debuger.LogError(complaint + text);
        return null;
    }
}
