using System.Xml;
using System.Xml.Linq;

namespace Wheelhouse.Frame;

/// <summary>Reads XML that comes from outside.</summary>
public static class SafeXml
{
    /// <summary>How deep a document may be nested: far deeper than any of ours, since a much deeper one would overflow the stack.</summary>
    const int MaxDepth = 64;

    static XmlReader Reader(string text) =>
        XmlReader.Create(new StringReader(text), new() { DtdProcessing = DtdProcessing.Prohibit, IgnoreWhitespace = true });

    /// <summary>
    /// Reads a document. Null when the text is no XML, has a document type (whose entities could expand without end), or is nested too
    /// deeply.
    /// </summary>
    public static XDocument? Parse(string text) => Parse(text, out _);

    /// <param name="fault">Why there is no document.</param>
    public static XDocument? Parse(string text, out string? fault)
    {
        fault = null;
        try
        {
            using (var scan = Reader(text))
            {
                while (scan.Read())
                    if (scan.Depth > MaxDepth) throw new XmlException("The elements are nested too deeply.");
            }
            using var reader = Reader(text);
            return XDocument.Load(reader);
        }
        catch (XmlException error)
        {
            fault = error.Message;
            return null;
        }
    }

    /// <summary>The text without the characters that XML can't hold, such as most control characters.</summary>
    public static string Legal(string text) =>
        string.Concat(text.EnumerateRunes().Where(static rune => !rune.IsBmp || XmlConvert.IsXmlChar((char)rune.Value)));
}
