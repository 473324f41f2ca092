/*
 * Pairs the two directions of a stored text format, so that a file can be opened, changed and
 * closed again as the program would. Close and Open work on text; Encipher and Decipher do the
 * same for the bytes of a file.
 */
using System.Text;
using Newtonsoft.Json.Linq;
using Wheelhouse.Accounts;
using Wheelhouse.Frame;
using Wheelhouse.Lab.Store;

namespace Wheelhouse.Workbench;

/// <summary>How a kind of file is kept from being read at a glance, with the keys of the running application.</summary>
public sealed record Cipher(Func<string, string> Close, Func<string, string> Open)
{
    public static Cipher Store { get; } = new(EncryptTool.EncryptString, EncryptTool.DecryptString);

    /// <summary>
    /// The key and vector are asked for at every call, so they are those of the application in use
    /// at that time.
    /// </summary>
    public static Cipher Program { get; } = new(
        static text => AESCrypt.encryptAES(text, ZylLabManager.GetDspEncryptKey(), ZylLabManager.GetDspEncryptVector(), false),
        static text => AESCrypt.decryptAES(text, ZylLabManager.GetDspEncryptKey(), ZylLabManager.GetDspEncryptVector(), false));

    /// <summary>Plain JSON whose names and texts are scrambled.</summary>
    public static Cipher Preferences { get; } = new(
        static json => EachText(json,
            static text => Convert.ToBase64String(ZylCommonAlgorithm.SimpleEncrypt(Encoding.UTF8.GetBytes(text)))),
        static json => EachText(json,
            static text => Encoding.UTF8.GetString(ZylCommonAlgorithm.SimpleDecrypt(Convert.FromBase64String(text)))));

    /// <summary>
    /// Goes through text, so bytes that are not valid UTF-8 arrive as replacement characters.
    /// </summary>
    public byte[] Encipher(byte[] plain) => Encoding.UTF8.GetBytes(Close(Encoding.UTF8.GetString(plain)));
    public byte[] Decipher(byte[] stored) => Encoding.UTF8.GetBytes(Open(Encoding.UTF8.GetString(stored)));

    static string EachText(string json, Func<string, string> convert)
    {
        // Text that is no JSON object is passed on as it is, so broken JSON still reaches the
        // reader.
        if (JsonText.ParseOrNull(json) is not JObject entries) return json;
        JObject converted = [];
        // Names and string values are converted; numbers, lists and nested objects stay. {"Reads":
        // 3} gets a new name but keeps its 3.
        foreach (var (name, value) in entries) converted[convert(name)] = value is JValue { Value: string text } ? convert(text) : value;
        return converted.ToString();
    }
}
