using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Wheelhouse.Frame;

/// <summary>Reads JSON and leaves its strings as they are. By default the library turns any that looks like a date into one.</summary>
public static class JsonText
{
    /// <exception cref="JsonException">The text is no JSON object.</exception>
    public static JObject ParseObject(string text) => JObject.Load(Reader(text));

    /// <summary>Reads a text as JSON; null when it is none.</summary>
    public static JToken? ParseOrNull(string text)
    {
        try { return JToken.Load(Reader(text)); }
        catch (JsonException) { return null; }
    }

    static JsonTextReader Reader(string text) => new(new StringReader(text)) { DateParseHandling = DateParseHandling.None };
}
