using System.Globalization;
using Newtonsoft.Json;
using Wheelhouse.Frame;

namespace Wheelhouse.Bridge;

/// <summary>
/// Counts what is used, as long as the user agrees. Each event is a line of a file that the user can read and delete;
/// nothing leaves this machine.
/// </summary>
public sealed class ZurAzerarudu : Singleton<ZurAzerarudu>
{
    readonly GrowingFile file = new(Path.Combine(Common.GetPersistentDataPath, "data", "usage.jsonl"));
    readonly Dictionary<string, double> begun = [];

    protected override void OnUpdate(float seconds) => file.Write();
    protected override void OnDestroy() => file.Write();

    public void Event(string id, IReadOnlyDictionary<string, string>? attributes = null)
    {
        if (id == "" || !SettingManager.GetValue<bool>("System", "ProductImprove")) return;
        var all = new Dictionary<string, string>(attributes ?? new Dictionary<string, string>())
        {
            ["__RobotConnectedFlag__"] = AnalyticTool.RobotConnectedFlag ? "1" : "0",
        };
        file.Add(JsonConvert.SerializeObject(new
        {
            time = Scene.Now,
            id,
            attributes = all,
            version = Application.Version,
            language = $"{Languages.CurrentLanguageType}",
            country = ZylCountryCodeManager.defaultManager.CountryCode,
        }) + "\n");
    }

    /// <summary>Begins an event that takes some time, anew if it has begun already.</summary>
    public void EventBegin(string id) => begun[id] = Scene.Time;

    /// <summary>Counts an event with its seconds; one that never began is left out.</summary>
    public void EventEnd(string id, IReadOnlyDictionary<string, string>? attributes = null)
    {
        if (!begun.Remove(id, out double start)) return;
        Event(id, new Dictionary<string, string>(attributes ?? new Dictionary<string, string>())
        {
            ["__duration__"] = (Scene.Time - start).ToString("0.###", CultureInfo.InvariantCulture),
        });
    }
}
