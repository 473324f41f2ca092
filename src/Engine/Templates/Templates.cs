using System.Reflection;
using System.Xml;
using System.Xml.Linq;

namespace Engine;

/// <summary>
/// All templates by name. A file holds either one, named after the file, or several in an element Templates; a Theme file holds
/// colours and styles. Files are read when one of their templates is first asked for.
/// </summary>
public sealed class Templates
{
    readonly Dictionary<string, Element> elements = [];
    readonly SortedDictionary<string, string> files = new(StringComparer.Ordinal);
    readonly Dictionary<string, Type> components = [];

    /// <summary>Where each template, style and colour was defined.</summary>
    readonly Dictionary<(string Kind, string Name), string> places = [];

    /// <param name="assemblies">Where component classes come from, besides the engine.</param>
    public Templates(params Assembly[] assemblies)
    {
        foreach (var assembly in assemblies.Prepend(typeof(Templates).Assembly))
        {
            foreach (var type in assembly.GetTypes())
            {
                if (type.IsSubclassOf(typeof(Component)) && !type.IsAbstract && !components.TryAdd(type.Name, type))
                    throw new TemplateException(type.FullName!, $"the component {components[type.Name].FullName} has the same name");
            }
        }
    }

    public Theme Theme { get; } = new();

    /// <summary>The folder that was taken in last; the paths of pictures begin there.</summary>
    public string Folder { get; private set; } = "";

    /// <summary>The names of all templates.</summary>
    public IEnumerable<string> Names => files.Keys.Concat(elements.Keys).Distinct();

    /// <summary>The names of those that have a file of their own: whole pages.</summary>
    public IEnumerable<string> Views => files.Keys;

    /// <summary>Told of each node that is built from a template, and of the template's name.</summary>
    public Action<string, Node>? Built { get; set; }

    public bool Has(string name) => elements.ContainsKey(name) || files.ContainsKey(name);

    /// <summary>Takes in a folder: the theme and the files named …Pieces now, the others when they are needed.</summary>
    public void LoadFolder(string folder)
    {
        Folder = folder;
        foreach (string file in Directory.EnumerateFiles(folder, "*.xml", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
        {
            string name = Path.GetFileNameWithoutExtension(file);
            if (name == "Theme" || name.EndsWith("Pieces", StringComparison.Ordinal)) Load(file);
            else files[Define("Template", name, Path.GetRelativePath(folder, file))] = file;
        }
    }

    public void Load(string file) => Load(File.ReadAllText(file), Path.GetFileName(file));

    /// <summary>
    /// Takes in templates written as text. The file's name is for messages; a single template is named after it,
    /// and stands in for the file of that name.
    /// </summary>
    public void Load(string xml, string file)
    {
        XElement root;
        try { root = XElement.Parse(xml, LoadOptions.SetLineInfo); }
        catch (XmlException error) { throw new TemplateException($"{file}:{error.LineNumber}", error.Message, error); }
        var element = new Element(root, file);
        if (element.Kind == "Theme")
        {
            LoadTheme(element);
        }
        else if (element.Kind != "Templates")
        {
            elements[Path.GetFileNameWithoutExtension(file)] = element;
        }
        else
        {
            foreach (var template in element.Children)
            {
                if (template is not { Kind: "Template", Children: [var only] })
                    throw new TemplateException(template.Place, "a Template holds one element");
                elements[Define(template)] = only;
            }
        }
    }

    /// <summary>Builds a template below a node. Its components have been created when this returns.</summary>
    public Node Create(Scene scene, string name, Node? parent)
    {
        var node = new Builder(this, scene).Build(name);
        node.SetParent(parent, keepPlace: false);
        return node;
    }

    internal Element Find(string name)
    {
        if (!elements.TryGetValue(name, out var element) && files.TryGetValue(name, out string? file))
        {
            Load(file);
            element = elements[name];
        }
        return element ?? throw new KeyNotFoundException($"there is no template \"{name}\"");
    }

    internal Type? Component(string name) => components.GetValueOrDefault(name);

    void LoadTheme(Element theme)
    {
        foreach (var entry in theme.Children)
        {
            string name = Define(entry);
            if (entry.Kind == "Color") Theme.Add(name, Read(entry, () => Theme.Color(entry["value"] ?? "")));
            else if (entry.Kind == "Style") Theme.Add(name, [.. entry.Settings.Where(setting => setting.Name != "name")]);
            else throw new TemplateException(entry.Place, $"a theme has no {entry.Kind}");
        }
    }

    string Define(Element entry) =>
        Define(entry.Kind, entry["name"] ?? throw new TemplateException(entry.Place, $"a {entry.Kind} needs a name"), entry.Place);

    /// <summary>Returns the name, which nothing else of its kind may have.</summary>
    string Define(string kind, string name, string place) => places.TryAdd((kind, name), place)
        ? name : throw new TemplateException(place, $"the {kind} \"{name}\" is already defined in {places[(kind, name)]}");

    static T Read<T>(Element entry, Func<T> read)
    {
        try { return read(); }
        catch (FormatException error) { throw new TemplateException(entry.Place, error.Message, error); }
    }
}
