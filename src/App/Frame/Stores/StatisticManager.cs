using System.Runtime.CompilerServices;

namespace Wheelhouse.Frame;

/// <summary>Counters and one-time flags that are on disk as soon as they change.</summary>
public sealed class StatisticManager : DataStore<StatisticManager>
{
    static readonly Dictionary<StatisticType, string> StaticsticTypeDict = InitStaticsticTypeDict();

    readonly StoreFile file;

    public StatisticManager() : base(Defaults())
    {
        file = AddFile("Statistic.xml", kind: "statistic");
        file.Load();
    }

    public static void LoadStatisticFromXML() => It.file.Load();

    public static void SaveStatisticToXML() => It.file.Save();

    /// <summary>Puts every counter back to 0, without saving.</summary>
    public static void ResetAllStatistic() => It.file.Reset(Defaults());

    /// <inheritdoc cref="DataStore{TStore}.CopySettingData"/>
    public static void CopyStatisticData(BaseData target, BaseData source) => CopySettingData(target, source);

    public static int GetStatisticValue(StatisticType type) => Prepare(type) ? GetValue<int>(StaticsticTypeDict[type]) : 0;

    public static void Count(StatisticType type) => Change([type], static value => value + 1);

    public static void Set(StatisticType type, int value) => Set([type], value);

    /// <summary>Sets several counters and writes the file once.</summary>
    public static void Set(StatisticType[] types, int value) => Change(types, _ => value);

    static void Change(StatisticType[] types, Func<int, int> next, [CallerMemberName] string operation = "")
    {
        types = Array.FindAll(types, type => Prepare(type, operation));
        if (types.Length == 0) return;
        // What another window has written since would stand where the value is the same here as before
        It.file.TryRefresh();
        foreach (var type in types) SetValue(next(GetValue<int>(StaticsticTypeDict[type])), StaticsticTypeDict[type]);
        SaveStatisticToXML();
    }

    /// <summary>Catches up on a load that failed, and says whether there is such a counter.</summary>
    static bool Prepare(StatisticType type, [CallerMemberName] string operation = "")
    {
        It.file.RetryLoad();
        if (StaticsticTypeDict.ContainsKey(type)) return true;
        Debuger.LogError($"StatisticManager----->{operation}:StaticsticTypeDict不包含这个key:{type}");
        return false;
    }

    static Dictionary<StatisticType, string> InitStaticsticTypeDict() =>
        Enum.GetValues<StatisticType>().ToDictionary(static type => type, static type => type.ToString());

    static BaseData Defaults() =>
        new("StatisticData", Application.Version, [.. StaticsticTypeDict.Values.Select(name => new BaseData(name, 0))]);
}
