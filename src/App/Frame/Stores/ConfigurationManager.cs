namespace Wheelhouse.Frame;

/// <summary>The rules of the game: those that robots judge by, and the parameters that a battle's host may change.</summary>
public sealed partial class ConfigurationManager : DataStore<ConfigurationManager>
{
    const string SinglePlayerKey = "SinglePlayerConfigurationData", MultiPlayerKey = "MultiPlayerConfigurationData";
    const string BattleParamKey = "BattleParamConfigurationData", LABKey = "LABConfigurationData";

    readonly StoreFile singlePlayerFile, multiPlayerFile, battleParamFile;

    public ConfigurationManager() : base(Defaults())
    {
        singlePlayerFile = AddFile("SinglePlayerConfiguration.xml", SinglePlayerKey);
        multiPlayerFile = AddFile("MultiPlayerConfiguration.xml", MultiPlayerKey);
        battleParamFile = AddFile("BattleParamConfiguration.xml", BattleParamKey);
    }

    // The names by text serve the typed rules. They stand here again so that BannedSymbols.txt can keep others from them.
    public static new T GetValue<T>(params ReadOnlySpan<string> key) => DataStore<ConfigurationManager>.GetValue<T>(key);

    public static new void SetValue(object value, params ReadOnlySpan<string> key) => DataStore<ConfigurationManager>.SetValue(value, key);

    public static new IDataNode? GetSettingData(params ReadOnlySpan<string> key) => DataStore<ConfigurationManager>.GetSettingData(key);

    public static void LoadConfigurationFormXml()
    {
        It.singlePlayerFile.Load();
        It.multiPlayerFile.Load();
        It.battleParamFile.Load();
    }

    /// <summary>Brings back this user's parameters after a battle that was played by another host's.</summary>
    public static void LoadBattleParamConfigurationFromXml()
    {
        CopySettingData(Root.FindChild(BattleParamKey)!, BattleParamDefaults());
        It.battleParamFile.Load();
    }

    public static void SaveSinglePlayerSettingToXml() => Save(It.singlePlayerFile);

    public static void SaveMultiPlayerSettingToXml() => Save(It.multiPlayerFile);

    public static void SaveBattleParamSettingToXml() => Save(It.battleParamFile);

    /// <summary>Writes nothing: what a battle lobby changes holds until the program ends.</summary>
    public static void SaveSettingToXml() { }

    /// <summary>Puts the multiplayer rules back to their defaults, also in their file.</summary>
    public static void ResetAllConfiguration()
    {
        It.multiPlayerFile.Reset(MultiPlayerDefaults());
        SaveMultiPlayerSettingToXml();
    }

    /// <summary>Puts the battle parameters back to their defaults, also in their file.</summary>
    public static void ResetBattleParamConfiguration()
    {
        It.battleParamFile.Reset(BattleParamDefaults());
        SaveBattleParamSettingToXml();
    }

    /// <summary>
    /// The rules as the robot takes them, each number followed by a comma: for each group the count of its entries,
    /// then of each entry the id and the values.
    /// </summary>
    public static string GetConfigurationTable(ConfigurationType type)
    {
        string table = "";
        foreach (string name in new[] { "JudgeConfiguration", "buffConfiguration", "SkillConfiguration" })
        {
            if (Root.FindChild(type == ConfigurationType.LAB ? LABKey : KeyOf(type), name) is { } group) table += Table(group.Children);
            else Debuger.LogError($"ConfigurationManager----->{name}不能为空");
        }
        return table;
    }

    /// <summary>Some entries of the judge's group as the robot takes them: their count, then of each the id and the values.</summary>
    public static string GetConfigurationJudgeTable(ConfigurationType type, params string[] keys) =>
        Table([.. keys.Select(key => Node(KeyOf(type), "JudgeConfiguration", key))]);

    /// <summary>The node of the single-player or the multiplayer rules.</summary>
    internal static string KeyOf(ConfigurationType type) => type == ConfigurationType.MultiPlayer ? MultiPlayerKey : SinglePlayerKey;

    static string Table(IReadOnlyList<BaseData> entries)
    {
        var numbers = entries.SelectMany(static entry => entry.Children.Prepend(entry)).Select(static node => node.GetValue<int>());
        return string.Join(',', numbers.Prepend(entries.Count)) + ",";
    }
}
