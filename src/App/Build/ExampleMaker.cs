/*
 * Turns each Python text among its items into an enciphered program file. Execute reads the text
 * and any blocks beside it, signs them together with the title and the fixed attributes, and wraps
 * everything in XML. Encipher makes of that the Base64 text that is the file's whole content.
 */
using System;
using System.IO;
using System.Linq;
using System.Security;
using System.Security.Cryptography;
using System.Text;
using Microsoft.Build.Framework;
using Microsoft.Build.Utilities;

/// <summary>
/// Makes program files of the examples: NAME.py is a program's text, and NAME.json beside it its blocks.
/// The build can't call the application, so this writes the format once more; a test reads the result with the real store.
/// </summary>
public sealed class ExampleMaker : Task
{
    /// <summary>The defaults of the configuration.</summary>
    const string Key = "vT3qXw8LrB6nYk2e", Vector = "Hd9sMz4PuC7gJf5a", SignConstant = "wH7pQ2xZ";

    /// <summary>
    /// Constants rather than the clock, so that an unchanged example gives the same bytes at each
    /// build.
    /// </summary>
    const string Date = "2026/01/01", Time = "01/01/2026 12:00:00", Creator = "Wheelhouse", Firmware = "00.00.0000";

    public ITaskItem[] Examples { get; set; } = { };
    /// <summary>
    /// Stands directly before the file name, so it must end with a separator.
    /// </summary>
    public string Folder { get; set; }

    public override bool Execute()
    {
        Directory.CreateDirectory(Folder);
        foreach (string file in Examples.Select(example => example.ItemSpec).Where(file => file.EndsWith(".py")))
        {
            // The guid depends on the title alone, so changed code overwrites the same file
            // instead of adding another.
            string title = Path.GetFileNameWithoutExtension(file), guid = Digest(title), code = File.ReadAllText(file);
            string blocksFile = Path.ChangeExtension(file, ".json"), blocks = File.Exists(blocksFile) ? File.ReadAllText(blocksFile) : "";
            string type = blocks == "" ? "Python" : "Scratch";
            // Covers the raw texts, before any escaping, and keeps 16 of the digest's 32 digits,
            // from the eighth on.
            string sign = Digest(SignConstant + Date + title + Creator + Firmware + guid + code + blocks + type).Substring(7, 16);
            string markup = $"<zyl><attribute><creation_date>{Date}</creation_date><sign>{sign}</sign><modify_time>{Time}</modify_time>"
                + $"<guid>{guid}</guid><creator>{Creator}</creator><firmware_version_dependency>{Firmware}</firmware_version_dependency>"
                + $"<title>{SecurityElement.Escape(title)}</title><code_type>{type.ToLowerInvariant()}</code_type></attribute>"
                + $"<code><python_code>{CData(code)}</python_code><scratch_description>{CData(blocks)}</scratch_description></code></zyl>";
            File.WriteAllText($"{Folder}{title}{guid}.dsp", Encipher(markup));
        }
        return true;
    }

    /// <summary>
    /// The end mark of a section can't stand inside one, so it is split over two: x]]&gt;y becomes
    /// a section with x]] and one with &gt;y.
    /// </summary>
    static string CData(string text) => $"<![CDATA[{text.Replace("]]>", "]]]]><![CDATA[>")}]]>";

    static string Encipher(string markup)
    {
        using var aes = Aes.Create();
        using var cipher = aes.CreateEncryptor(Encoding.UTF8.GetBytes(Key), Encoding.UTF8.GetBytes(Vector));
        byte[] bytes = Encoding.UTF8.GetBytes(markup);
        return Convert.ToBase64String(cipher.TransformFinalBlock(bytes, 0, bytes.Length));
    }

    static string Digest(string text)
    {
        using var md5 = MD5.Create();
        return string.Concat(md5.ComputeHash(Encoding.UTF8.GetBytes(text)).Select(b => b.ToString("x2")));
    }
}
