using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Wheelhouse.Bridge;

/// <summary>Makes the value of a key from the JSON that the device library sends.</summary>
static class ZylValueReader
{
    static readonly JsonSerializer json = NoNullEntries.Serializer;

    public static JsonTextReader Open(string text) =>
        new(new StringReader(text)) { ArrayPool = JsonCharPool.Shared, DateParseHandling = DateParseHandling.None };

    /// <summary>Reads the value that begins where the reader stands.</summary>
    public static ZylParamValue CreateParamValueFromValue(ZylKeys key, JsonReader reader)
    {
        var property = ZylKeyHelper.GetKeyProperty(key) ?? throw new ZylException($"Key({key})属性未定义！");
        if (property.DataType is not { } type) return new(Text(reader));
        if (!type.IsSubclassOf(typeof(ZylParamValue))) throw new ZylException($"Key({key})不是ZylParamValue的子类！Type:{type.FullName}");
        try
        {
            return (ZylParamValue)(Decode(reader, type) ?? Activator.CreateInstance(type)!);
        }
        catch (Exception e)
        {
            string reason = key.IsSecret() ? e.GetType().Name : e.Message;   // a message can quote the value
            throw new ZylException($"Key({key})创建对象失败！Type:{type.FullName} Exception:{reason}", e);
        }
    }

    // The object itself, or a text that holds its JSON; null and an empty text stand for a value without content.
    static object? Decode(JsonReader reader, Type type)
    {
        if (reader.Value is not string text) return json.Deserialize(reader, type);
        if (text == "") return null;
        using var inner = Open(text);
        return json.Deserialize(inner, type);
    }

    static string Text(JsonReader reader) => reader.TokenType is JsonToken.StartObject or JsonToken.StartArray
        ? JRaw.Create(reader).ToString()
        : Convert.ToString(reader.Value, CultureInfo.InvariantCulture) ?? "";
}
