using System.Xml;
using System.Xml.Linq;

namespace Wheelhouse.Frame;

/// <summary>Reads XML that comes from outside.</summary>
public static class SafeXml
{
    /// <summary>Far deeper than any of our documents; a much deeper one would overflow the stack.</summary>
    const int MaxDepth = 64;

    static XmlReader Reader(string text) =>
        XmlReader.Create(new StringReader(text), new() { DtdProcessing = DtdProcessing.Prohibit, IgnoreWhitespace = true });

    /// <summary>
    /// Null when the text is no XML, has a document type (whose entities could expand without end), or is nested too deeply.
    /// </summary>
    public static XDocument? Parse(string text)
    {
        try
        {
            using (var scan = Reader(text))
                while (scan.Read())
                    if (scan.Depth > MaxDepth) return null;
            using var reader = Reader(text);
            return XDocument.Load(reader);
        }
        catch (XmlException) { return null; }
    }

    /// <summary>The text without the characters that XML can't hold, such as most control characters.</summary>
    public static string Legal(string text) =>
        string.Concat(text.EnumerateRunes().Where(static rune => !rune.IsBmp || XmlConvert.IsXmlChar((char)rune.Value)));
}
