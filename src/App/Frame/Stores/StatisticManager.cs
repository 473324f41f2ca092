namespace Wheelhouse.Frame;

/// <summary>Counters and one-time flags that are on disk as soon as they change.</summary>
public sealed class StatisticManager : DataStore<StatisticManager>
{
    static readonly StoreFile file = new("Statistic.xml", "statistic");

    public StatisticManager() : base(Defaults()) => file.Load(Tree);

    public static int GetStatisticValue(StatisticType type) => GetValue<int>(type.ToString());

    public static void Count(StatisticType type) => Set(type, GetStatisticValue(type) + 1);

    /// <summary>What is counted goes on when the disk takes nothing; the next change tries the whole file again.</summary>
    public static void Set(StatisticType type, int value)
    {
        SetValue(value, type.ToString());
        try { file.Save(Root); }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Debuger.LogError($"{type} can't be saved: {exception.Message}");
        }
    }

    static BaseData Defaults() =>
        new("StatisticData", Application.Version, [.. Enum.GetNames<StatisticType>().Select(name => new BaseData(name, 0))]);
}
