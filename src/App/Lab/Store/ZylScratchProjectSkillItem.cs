using System.Xml.Linq;

namespace Wheelhouse.Lab.Store;

/// <summary>One entry of the slot file: which program sits in which slot.</summary>
public sealed class ZylScratchProjectSkillItem(XElement? rootNode)
{
    public string Guid { get => GetValueWithElementName("guid"); set => SetValueWithElementName("guid", value); }
    public string Index { get => GetValueWithElementName("index"); set => SetValueWithElementName("index", value); }

    public string GetValueWithElementName(string elementName) => rootNode?.Element(elementName)?.Value ?? "";

    public void SetValueWithElementName(string elementName, string value) => rootNode?.SetElementValue(elementName, value);
}
