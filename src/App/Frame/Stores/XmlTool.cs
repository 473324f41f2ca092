using System.Globalization;
using System.Xml.Linq;
using Engine;

namespace Wheelhouse.Frame;

/// <summary>Trees of values as enciphered XML: one element per node, named by its key, with the value's type and text.</summary>
public static class XmlTool
{
    /// <summary>Replaces the file, which never holds half a tree.</summary>
    public static void EncryptSaveData(BaseData data, string path) =>
        Files.Replace(path, EncryptTool.EncryptString(Write(data).ToString(SaveOptions.DisableFormatting)));

    /// <exception cref="InvalidDataException">The file can't be deciphered, or is no tree.</exception>
    public static BaseData DecryptLoadData(string path)
    {
        string content = File.ReadAllText(path);
        byte[] key = EncryptTool.Key;
        try
        {
            return Read(SafeXml.Parse(EncryptTool.DecryptString(content, key), out string? fault)?.Root ?? throw new FormatException(fault));
        }
        catch (Exception exception)
        {
            throw new InvalidDataException($"{path}: {exception.Message}", exception);
        }
    }

    static XElement Write(BaseData data) => new(data.Key,
        new XAttribute("format", data.Value!.GetType().FullName!),
        new XAttribute("value", Convert.ToString(data.Value, CultureInfo.InvariantCulture)!),
        data.Children.Select(Write));

    static BaseData Read(XElement element) => new(element.Name.LocalName,
        DataTool.ParsingFormat(Attribute(element, "format"), Attribute(element, "value")),
        [.. element.Elements().Select(Read)]);

    static string Attribute(XElement element, string name) =>
        element.Attribute(name)?.Value ?? throw new FormatException($"{element.Name} has no {name}");
}
