using System.Globalization;
using Wheelhouse.Frame;

namespace Wheelhouse.Usage;

/// <summary>
/// Counts what is used, as long as the user agrees. Each event is a line of a file that the user can read and delete;
/// nothing leaves this machine.
/// </summary>
public sealed class ZurAzerarudu : Singleton<ZurAzerarudu>
{
    readonly UsageFile mFile = new();
    readonly Dictionary<string, double> mEventDict = [];

    /// <summary>
    /// What all records share; null until the first event that the user allows: without consent, nothing about the machine is even
    /// gathered.
    /// </summary>
    ZurAzeraruduContext? mAnalyticsContext;

    protected override void OnUpdate(float seconds) => mFile.Write();
    protected override void OnDestroy() => mAnalyticsContext?.Uninitialize();

    public void Event(string id, IReadOnlyDictionary<string, string>? attributes = null)
    {
        if (id == "" || !UserSettings.ProductImprove.Value) return;
        var all = new Dictionary<string, string>(attributes ?? new Dictionary<string, string>())
        {
            ["__RobotConnectedFlag__"] = AnalyticTool.RobotConnectedFlag ? "1" : "0",
        };
        mAnalyticsContext ??= new(mFile);
        mAnalyticsContext.Initialize();
        mAnalyticsContext.AddAnalytics(id, all, ZurAzeraruduType.Statistics);
    }

    /// <summary>Begins an event that takes some time, anew if it has begun already.</summary>
    public void EventBegin(string id) => mEventDict[id] = Scene.Time;

    /// <summary>Counts an event with its seconds; one that never began is left out.</summary>
    public void EventEnd(string id, IReadOnlyDictionary<string, string>? attributes = null)
    {
        if (!mEventDict.Remove(id, out double start)) return;
        Event(id, new Dictionary<string, string>(attributes ?? new Dictionary<string, string>())
        {
            ["__duration__"] = (Scene.Time - start).ToString("0.###", CultureInfo.InvariantCulture),
        });
    }
}
