/*
 * Passes reads and writes straight to child elements of an XML node, caching nothing; without a
 * node, reads give an empty string and writes do nothing.
 */
using System.Xml.Linq;

namespace Wheelhouse.Lab.Store;

/// <summary>One entry of the slot file: which program sits in which slot.</summary>
public sealed class ZylScratchProjectSkillItem(XElement? rootNode)
{
    readonly XElement? mRootNode = rootNode;

    public string Guid { get => GetValueWithElementName("guid"); set => SetValueWithElementName("guid", value); }
    public string Index { get => GetValueWithElementName("index"); set => SetValueWithElementName("index", value); }

    public string GetValueWithElementName(string elementName) => mRootNode?.Element(elementName)?.Value ?? "";

    /// <summary>
    /// SetElementValue adds the child when it is absent, and a null value removes it.
    /// </summary>
    public void SetValueWithElementName(string elementName, string value) => mRootNode?.SetElementValue(elementName, value);
}
