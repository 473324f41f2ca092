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

    public WiFiPasswords()
    {
        last = scene.Work(() => JsonConvert.DeserializeObject<Dictionary<string, string>>(store.Read(Name) ?? "{}")!, OnRead);
    }

    public string? this[string ssid]
    {
        get => passwords.GetValueOrDefault(ssid);
        set
        {
            passwords[ssid] = value!;
            scene.Tasks.Run(Write());
        }
    }

    void OnRead(Work<Dictionary<string, string>> read)
    {
        if (Failed(read)) return;
        foreach (var (ssid, password) in read.Result) passwords.TryAdd(ssid, password);
    }

    IEnumerator<Wait> Write()
    {
        while (!last.Done) yield return Wait.For(last);
        string all = JsonConvert.SerializeObject(passwords);
        last = scene.Work(() =>
        {
            store.Write(Name, all);
            return true;
        }, written => Failed(written));
    }

    static bool Failed(Work work)
    {
        if (work.Error is not { } error) return false;
        // What is said of bad JSON quotes it.
        Debuger.LogError($"[VTL] Conn: The secret store fails: {(error is JsonException ? "it is damaged" : error.Message)}");
        return true;
    }
}
