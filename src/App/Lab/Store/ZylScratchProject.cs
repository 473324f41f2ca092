using System.Globalization;
using System.Text;
using System.Xml;
using System.Xml.Linq;
using Engine;
using Wheelhouse.Accounts;
using Wheelhouse.Frame;

namespace Wheelhouse.Lab.Store;

/// <summary>
/// A program: a small XML document, which is stored enciphered and sent to the robot plain. Each change renews sign and time.
/// </summary>
public sealed class ZylScratchProject
{
    const string RootName = "zyl", Attributes = "attribute", Code = "code";

    XDocument? mDoc;
    List<string>? m_VariableList, m_ArrayList;

    /// <summary>An empty block program with a new guid. The order of these lines is that of the markup.</summary>
    public ZylScratchProject()
    {
        CreatDate = Application.Current.Scene.Now.ToString("yyyy/MM/dd", CultureInfo.InvariantCulture);
        GuidNum = NewGuid();
        Creeator = "Anonymous";
        FirmwareDependencyVersion = "00.00.0000";
        PythonCode = "";
        ScratchDescription = "";
        Title = "untitled";
        CodeType = DspCodeType.Scratch;
    }

    /// <summary>Reads a program from the text of a file. It is invalid when that is none.</summary>
    public ZylScratchProject(string? encryptedContent, string encryptKey, string encryptVector) : this(
        string.IsNullOrEmpty(encryptedContent) ? "" : AESCrypt.decryptAES(encryptedContent, encryptKey, encryptVector, fromHexCode: false))
    { }

    /// <summary>Reads a program from plain markup. It is invalid when that is none.</summary>
    public ZylScratchProject(string markup) => mDoc = SafeXml.Parse(markup) is { } read && read.Root!.Name == RootName ? read : null;

    public bool IsValid => mRoot is not null;

    public string Title { get => GetAttributeNodeValue("title"); set => SetAttributeNodeValue("title", value); }
    public string GuidNum { get => GetAttributeNodeValue("guid"); set => SetAttributeNodeValue("guid", value); }
    public string CreatDate { get => GetAttributeNodeValue("creation_date"); set => SetAttributeNodeValue("creation_date", value); }
    public string Creeator { get => GetAttributeNodeValue("creator"); set => SetAttributeNodeValue("creator", value); }
    public string AppMinVersion { get => GetAttributeNodeValue("app_min_version"); set => SetAttributeNodeValue("app_min_version", value); }
    public string AppMaxVersion { get => GetAttributeNodeValue("app_max_version"); set => SetAttributeNodeValue("app_max_version", value); }
    public string Sign { get => GetAttributeNodeValue("sign"); set => SetAttributeNodeValue("sign", value); }
    public string ModifyTime { get => GetAttributeNodeValue("modify_time"); set => SetAttributeNodeValue("modify_time", value); }
    public string PythonCode { get => GetCodeNodeValue("python_code"); set => SetCodeNodeValue("python_code", value); }

    /// <summary>The blocks, as the page describes them.</summary>
    public string ScratchDescription
    {
        get => GetCodeNodeValue("scratch_description");
        set => SetCodeNodeValue("scratch_description", value);
    }

    public string FirmwareDependencyVersion
    {
        get => GetAttributeNodeValue("firmware_version_dependency");
        set => SetAttributeNodeValue("firmware_version_dependency", value);
    }

    public DspCodeType CodeType
    {
        get => GetAttributeNodeValue("code_type") == "python" ? DspCodeType.Python : DspCodeType.Scratch;
        set => SetAttributeNodeValue("code_type", value == DspCodeType.Python ? "python" : "scratch");
    }

    /// <summary>The names of the variables whose values the robot reports, in the order in which it counts them.</summary>
    public List<string> VariableList => m_VariableList ?? RegenerateVariableList();

    /// <summary>The names of the lists whose values the robot reports, in the order in which it counts them.</summary>
    public List<string> ArrayList => m_ArrayList ?? RegenerateArrayList();

    /// <summary>The plain markup. The writer splits a CDATA section wherever the text holds its end mark.</summary>
    public string RawContent
    {
        get
        {
            var markup = new StringBuilder(mDoc?.Declaration?.ToString());
            if (mDoc is not null)
            {
                using (var writer = XmlWriter.Create(markup, new() { OmitXmlDeclaration = true, NewLineHandling = NewLineHandling.None }))
                    mDoc.WriteTo(writer);
            }
            return markup.ToString();
        }
    }

    /// <summary>The part of every sign that doesn't stand in the program. The robot has the same.</summary>
    static string mKey => Configuration.Current.ProgramSign;

    XElement? mRoot => mDoc?.Root;

    public bool SaveWithAesEncrypt(string path, string encryptKey, string encryptVector)
    {
        Files.Replace(path, AESCrypt.encryptAES(RawContent, encryptKey, encryptVector, toHexCode: false));
        return true;
    }

    public bool safeToXML(string path)
    {
        Files.Replace(path, RawContent);
        return true;
    }

    /// <returns>What takes back all changes made from now on.</returns>
    public Action Checkpoint()
    {
        var copy = mDoc is null ? null : new XDocument(mDoc);
        return () =>
        {
            mDoc = copy;
            m_VariableList = null;
            m_ArrayList = null;
        };
    }

    public string GetAttributeNodeValue(string subNodeName) => GetNodeValue(Attributes, subNodeName);
    public string GetCodeNodeValue(string subNodeName) => GetNodeValue(Code, subNodeName);
    public void SetAttributeNodeValue(string subNodeName, string value) => SetNodeValue(Attributes, subNodeName, value, isCData: false);
    public void SetCodeNodeValue(string subNodeName, string value) => SetNodeValue(Code, subNodeName, value, isCData: true);

    /// <summary>The text of a field. It may stand anywhere in the document, as long as its group exists.</summary>
    public string GetNodeValue(string primeNodeName, string subNodeName)
    {
        if (mDoc is null) Debuger.LogError("ZylScratchProject:GetNodeValue:mRoot is null");
        return Find(primeNodeName) is null ? "" : Find(subNodeName)?.Value ?? "";
    }

    public void SetNodeValue(string primeNodeName, string subNodeName, string value, bool isCData)
    {
        mDoc ??= new(new XElement(RootName));
        var group = Find(primeNodeName) ?? Append(mRoot!, primeNodeName);
        var element = Find(subNodeName) ?? Append(group, subNodeName);
        value = SafeXml.Legal(value);
        element.ReplaceNodes(isCData ? new XCData(value) : new XText(value));
        if (subNodeName == "python_code")
        {
            m_VariableList = null;
            m_ArrayList = null;
        }
        if (subNodeName is "sign" or "modify_time") return;
        RegenerateSign();
        RegenerateModityTime();
    }

    public void RegenerateSign() => Sign = FilesHelper.md5(string.Concat(mKey,
        CreatDate, Title, Creeator, FirmwareDependencyVersion, GuidNum, PythonCode, ScratchDescription, CodeType.ToString()))[7..23];

    public void RegenerateModityTime() =>
        ModifyTime = Application.Current.Scene.Now.ToString("G", CultureInfo.InvariantCulture);

    public List<string> RegenerateVariableList() => m_VariableList = Names("variable");

    public List<string> RegenerateArrayList() => m_ArrayList = Names("list");

    /// <summary>A new guid: 32 random hexadecimal digits.</summary>
    internal static string NewGuid() => Application.Current.Scene.Random.GetHexString(32, lowercase: true);

    /// <summary>What follows "global" in each line that makes a name of that kind global. The last line needs an end to count.</summary>
    List<string> Names(string kind)
    {
        const string Global = "global ";
        SortedSet<string> names = new(StringComparer.Ordinal);
        string[] lines = PythonCode.Split('\n');
        foreach (string line in lines.AsSpan(..^1))
            if (line.IndexOf(Global + kind, StringComparison.Ordinal) is >= 0 and var at) names.Add(line[(at + Global.Length)..]);
        return [.. names];
    }

    XElement? Find(string name) => mDoc?.Descendants(name).FirstOrDefault();

    static XElement Append(XElement parent, string name)
    {
        var child = new XElement(name);
        parent.Add(child);
        return child;
    }
}
