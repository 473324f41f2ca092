using System.Diagnostics.CodeAnalysis;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Wheelhouse.Bridge;

/// <summary>What became of one key operation, or one value that the robot pushed.</summary>
public sealed class ZylResult
{
    public ZylKeys Key { get; private set; }
    public uint SequenceNumber { get; private set; }
    public ZylParamValue? Value { get; private set; }

    /// <summary>What went wrong: 0 for success, -1 for a reply that makes no sense, else the device library's own number.</summary>
    public long ErrorCode { get; private set; }

    public string? ErrorDesc { get; private set; }

    [MemberNotNullWhen(true, nameof(Value))]
    public bool Succeeded => ErrorCode == 0;

    /// <summary>A bare success. It alone has no <see cref="Value"/>, so it must not reach those who read one.</summary>
    public ZylResult(ZylKeys key) => Key = key;

    /// <summary>Reads a reply of the device library; whatever is wrong with it makes a failed result and a line for the log.</summary>
    public ZylResult(string? reply, Action<string> log)
    {
        try
        {
            if (string.IsNullOrEmpty(reply)) throw new ZylException("数据为空!");
            if (AttitudePush.Read(reply) is { } attitude)
            {
                Key = ZylKeys.ZylGimbalAttitude;
                Value = attitude;
            }
            else
            {
                parseJsonData(reply);
            }
            if (ErrorCode != 0)
            {
                Value = null;
                ErrorDesc = $"命令执行超时或错误：{ErrorCode}";
            }
        }
        catch (Exception e) when (e is ZylException or JsonException)
        {
            Value = null;
            ErrorCode = -1;
            ErrorDesc = e is ZylException ? e.Message : "JSON数据解析错误！";
        }
        if (ErrorDesc != null) log($"Error: {ErrorDesc}  Data:{WithoutSecret(reply)}");
    }

    // One pass, straight into the value's class: pushes come by the thousand.
    void parseJsonData(string reply)
    {
        using var reader = ZylValueReader.Open(reply);
        reader.Read();
        bool hasTag = false, hasKey = false, hasError = false;
        string? early = null;   // a value that stands before its key or the error code
        while (reader.Read() && reader.TokenType == JsonToken.PropertyName)
        {
            string name = (string)reader.Value!;
            reader.Read();
            switch (name)
            {
                case "Tag":
                    SequenceNumber = (uint)Number(reader);
                    hasTag = true;
                    break;
                case "Key":
                    Key = ZylKeyHelper.GetKeyByKeyValue((uint)Number(reader));
                    hasKey = true;
                    break;
                case "Error":
                    ErrorCode = Number(reader);
                    hasError = true;
                    break;
                case "Value" when ErrorCode != 0: reader.Skip(); break;
                case "Value" when !hasError || Key == ZylKeys.ZylKeyNone: early = JRaw.Create(reader).ToString(); break;
                case "Value": Value = ZylValueReader.CreateParamValueFromValue(Key, reader); break;
                default: reader.Skip(); break;
            }
        }
        bool hasOutcome = ErrorCode != 0 || Value is not null || early is not null;
        if (!hasTag || !hasKey || !hasError || !hasOutcome || reader.TokenType != JsonToken.EndObject)
            throw new JsonReaderException("Not a whole reply");
        if (early == null || ErrorCode != 0) return;

        using var later = ZylValueReader.Open(early);
        later.Read();
        Value = ZylValueReader.CreateParamValueFromValue(Key, later);
    }

    static long Number(JsonReader reader) => reader.Value is long number ? number : throw new JsonReaderException("Not a whole number");

    // What belongs to no known key may be a secret too.
    string? WithoutSecret(string? reply)
    {
        int value = reply?.IndexOf("\"value\"", StringComparison.OrdinalIgnoreCase) ?? -1;
        return value >= 0 && (Key.IsSecret() || Key == ZylKeys.ZylKeyNone) ? reply![..value] : reply;
    }
}
