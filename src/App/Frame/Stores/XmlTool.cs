using System.Globalization;
using System.Xml.Linq;
using Engine;

namespace Wheelhouse.Frame;

/// <summary>
/// Trees of values as XML, plain or enciphered: one element per node, named by its key, with the value's type and text.
/// Saving replaces the file, which never holds half a tree. Loading returns the node that it has filled.
/// </summary>
public static class XmlTool
{
    public static void SaveData(BaseData data, string path) => Files.Replace(path, Text(data));

    public static void EncryptSaveData(BaseData data, string path) => Files.Replace(path, EncryptTool.EncryptString(Text(data)));

    public static BaseData LoadDataWihtPath(BaseData data, string path) => LoadDataWihtStream(data, File.ReadAllText(path));

    /// <exception cref="InvalidDataException">The file can't be deciphered, or is no tree.</exception>
    public static BaseData DecryptLoadData(BaseData data, string path)
    {
        string content = File.ReadAllText(path);
        byte[] key = EncryptTool._keyArray;   // a fault of the configuration is none of the file
        try
        {
            return LoadDataWihtStream(data, EncryptTool.DecryptString(content, key));
        }
        catch (Exception exception)
        {
            throw new InvalidDataException($"{path}: {exception.Message}", exception);
        }
    }

    /// <summary>Gives a node the key, the value and the children of a document's root.</summary>
    /// <param name="stream">The document's text.</param>
    public static BaseData LoadDataWihtStream(BaseData data, string stream)
    {
        var root = SafeXml.Parse(stream, out string? fault)?.Root ?? throw new FormatException(fault);
        data.Key = root.Name.LocalName;
        DataTool.ParsingFormat(Attribute(root, "format"), Attribute(root, "value"), data);
        foreach (var element in root.Elements()) ParsingData(element, data);
        return data;
    }

    /// <summary>Adds an element, with all below it, as a child of a node.</summary>
    public static BaseData ParsingData(XElement parentNode, BaseData data)
    {
        string name = parentNode.Name.LocalName;
        var child = DataTool.ParsingFormat(name, Attribute(parentNode, "format"), Attribute(parentNode, "value"), data);
        foreach (var element in parentNode.Elements()) ParsingData(element, child);
        return data;
    }

    /// <summary>The element of a node, with those of all below it.</summary>
    public static XElement AddData(BaseData data) => new(data.Key,
        new XAttribute("format", data.Value!.GetType().FullName!),
        new XAttribute("value", Convert.ToString(data.Value, CultureInfo.InvariantCulture)!),
        data.Children.Select(AddData));

    static string Text(BaseData data) => AddData(data).ToString(SaveOptions.DisableFormatting);

    static string Attribute(XElement element, string name) =>
        element.Attribute(name)?.Value ?? throw new FormatException($"{element.Name} has no {name}");
}
