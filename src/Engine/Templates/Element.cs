/*
 * Copies an XML element and, by recursion in the constructor, the tree below it into lists,
 * keeping file and line for messages.
 */
using System.Globalization;
using System.Xml;
using System.Xml.Linq;

namespace Engine;

/// <summary>An element of a template as it is written, read once.</summary>
sealed class Element
{
    public Element(XElement xml, string file)
    {
        Kind = xml.Name.LocalName;
        Place = PlaceOf(xml, file);
        Settings = [.. xml.Attributes().Select(a => new Setting(a.Name.LocalName, a.Value, PlaceOf(a, file)))];
        Children = [.. xml.Elements().Select(child => new Element(child, file))];
    }

    public string Kind { get; }

    /// <summary>File and line.</summary>
    public string Place { get; }

    public IReadOnlyList<Setting> Settings { get; }
    public IReadOnlyList<Element> Children { get; }

    /// <summary>
    /// Null means the attribute is absent; an empty one gives "".
    /// </summary>
    public string? this[string name] => Settings.FirstOrDefault(setting => setting.Name == name)?.Text;

    /// <summary>
    /// Only an absent attribute gives the fallback; text that doesn't parse, even empty, throws.
    /// </summary>
    public float Number(string name, float otherwise) =>
        this[name] is not { } text ? otherwise
        : float.TryParse(text, CultureInfo.InvariantCulture, out float number) ? number
        : throw new TemplateException(Place, $"\"{text}\" is no number for {name}");

    /// <summary>
    /// The line is 0 unless the XML was parsed with LoadOptions.SetLineInfo, as Templates.Load
    /// does.
    /// </summary>
    static string PlaceOf(IXmlLineInfo info, string file) => $"{file}:{info.LineNumber}";
}
