using Engine;
using Newtonsoft.Json;
using Wheelhouse.Frame;

namespace Wheelhouse.Bridge;

/// <summary>The passwords of Wi-Fi networks by their names. They are in the secret store, and never in a log.</summary>
sealed class WiFiPasswords
{
    const string Name = "Wi-Fi passwords";

    readonly Dictionary<string, string> passwords = [];
    readonly ISecretStore store = Outside.Current.Secrets;
    readonly Scene scene = Application.Current.Scene;
    Work last;

    public WiFiPasswords() => last = scene.Work(Read, OnRead);

    public string? this[string ssid]
    {
        get => passwords.GetValueOrDefault(ssid);
        set
        {
            passwords[ssid] = value!;
            scene.Tasks.Run(Write());
        }
    }

    Dictionary<string, string> Read() => JsonConvert.DeserializeObject<Dictionary<string, string>>(store.Read(Name) ?? "") ?? [];

    void OnRead(Work<Dictionary<string, string>> read)
    {
        // What is said of bad JSON quotes it.
        if (read.Error is { } error)
            Debuger.LogError($"[VTL] Conn: The secret store fails: {(error is JsonException ? "it is damaged" : error.Message)}");
        else foreach (var (ssid, password) in read.Result) passwords.TryAdd(ssid, password);
    }

    IEnumerator<Wait> Write()
    {
        while (!last.Done) yield return Wait.For(last);
        var known = passwords.ToArray();
        last = scene.Work(() => AddToStore(known), OnRead);
    }

    /// <summary>Reads the store first, since the read at the start may have failed. While it can't be read, nothing is written.</summary>
    Dictionary<string, string> AddToStore(KeyValuePair<string, string>[] known)
    {
        Dictionary<string, string> all;
        try { all = Read(); }
        catch (JsonException) { all = []; }
        foreach (var (ssid, password) in known) all[ssid] = password;
        store.Write(Name, JsonConvert.SerializeObject(all));
        return all;
    }
}
