using Newtonsoft.Json;

namespace Wheelhouse.Bridge;

/// <summary>A network to join. It travels as JSON, since any network nearby chooses its own name.</summary>
/// <param name="UsesSaved">No password is given: the machine uses what it holds for that network.</param>
public sealed record WiFiSelection(string Name, string Password, bool UsesSaved = false)
{
    public static WiFiSelection Saved(string name) => new(name, "", UsesSaved: true);

    public static WiFiSelection Decode(string json) => JsonConvert.DeserializeObject<WiFiSelection>(json)!;

    public string Encode() => JsonConvert.SerializeObject(this);

    /// <summary>Keeps the password out of logs.</summary>
    public override string ToString() => Name;
}
