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

    public static void Count(StatisticType type)
    {
        if (!Prepare(type)) return;
        It.file.TryRefresh();   // another window may have counted, too
        Set(type, GetValue<int>(StaticsticTypeDict[type]) + 1);
    }

    public static void Set(StatisticType type, int value)
    {
        if (!Prepare(type)) return;
        SetValue(value, StaticsticTypeDict[type]);
        SaveStatisticToXML();
    }

    /// <summary>Sets several counters and writes the file once.</summary>
    public static void Set(StatisticType[] types, int value)
    {
        foreach (var type in types[..^1])
            if (Prepare(type)) SetValue(value, StaticsticTypeDict[type]);
        Set(types[^1], value);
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
