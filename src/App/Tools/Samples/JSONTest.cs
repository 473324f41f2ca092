using Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Wheelhouse.Frame;

namespace Wheelhouse.Tools.Samples;

/// <summary>Tries out reading a robot's reply: it logs the place, size and colour of a detection box.</summary>
public sealed class JSONTest : Component
{
    const string Reply = """{"Result":{"Value":{"t":1,"x":0.5,"y":0.25,"w":0.2,"h":0.1,"r":255,"g":128,"b":0,"a":255}}}""";

    protected override void OnStart()
    {
        var box = JObject.Parse(Reply)["Result"]!["Value"]!;
        foreach (string names in (string[])["xy", "wh", "rgba"])
            Debuger.LogWarning($"({string.Join(", ", names.Select(name => box[$"{name}"]!.ToString(Formatting.None)))})");
    }
}
