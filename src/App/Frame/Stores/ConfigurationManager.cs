namespace Wheelhouse.Frame;

/// <summary>The rules of the game: those that robots judge by, and the parameters that a battle's host may change.</summary>
public sealed class ConfigurationManager : DataStore<ConfigurationManager>
{
    readonly StoreFile singlePlayerFile, multiPlayerFile, battleParamFile;

    public ConfigurationManager() : base(new("ConfigurationData", Application.Version,
        RuleDefaults.SinglePlayer(), RuleDefaults.MultiPlayer(), RuleDefaults.BattleParam(), RuleDefaults.LAB()))
    {
        singlePlayerFile = AddFile("SinglePlayerConfiguration.xml", "SinglePlayerConfigurationData");
        multiPlayerFile = AddFile("MultiPlayerConfiguration.xml", "MultiPlayerConfigurationData");
        battleParamFile = AddFile("BattleParamConfiguration.xml", "BattleParamConfigurationData");
    }

    static BaseData SinglePlayer => Root.FindChild("SinglePlayerConfigurationData")!;

    static BaseData MultiPlayer => Root.FindChild("MultiPlayerConfigurationData")!;

    static BaseData BattleParam => Root.FindChild("BattleParamConfigurationData")!;

    static BaseData LAB => Root.FindChild("LABConfigurationData")!;

    public static void LoadConfigurationFormXml()
    {
        It.singlePlayerFile.Load();
        It.multiPlayerFile.Load();
        It.battleParamFile.Load();
    }

    /// <summary>Brings back this user's parameters after a battle that was played by another host's.</summary>
    public static void LoadBattleParamConfigurationFromXml()
    {
        StoreFile.Copy(RuleDefaults.BattleParam(), BattleParam);
        It.battleParamFile.Load();
    }

    public static void SaveSinglePlayerSettingToXml() => It.singlePlayerFile.Save();

    public static void SaveBattleParamSettingToXml() => It.battleParamFile.Save();

    /// <summary>Writes nothing: what a battle lobby changes holds until the program ends.</summary>
    public static void SaveSettingToXml() { }

    /// <summary>Puts the multiplayer rules back to their defaults, also in their file.</summary>
    public static void ResetAllConfiguration() => It.multiPlayerFile.Reset(RuleDefaults.MultiPlayer());

    /// <summary>The same for the battle parameters.</summary>
    public static void ResetBattleParamConfiguration() => It.battleParamFile.Reset(RuleDefaults.BattleParam());

    /// <summary>
    /// The rules as the robot takes them, each number followed by a comma: for each group the count of its entries,
    /// then of each entry the id and the values.
    /// </summary>
    public static string GetConfigurationTable(ConfigurationType type)
    {
        var rules = type switch { ConfigurationType.LAB => LAB, ConfigurationType.MultiPlayer => MultiPlayer, _ => SinglePlayer };
        List<int> numbers = [];
        foreach (string group in new[] { "JudgeConfiguration", "buffConfiguration", "SkillConfiguration" })
        {
            var entries = rules.FindChild(group)!.Children;
            numbers.Add(entries.Count);
            foreach (var entry in entries)
            {
                numbers.Add(entry.GetValue<int>());
                numbers.AddRange(entry.Children.Select(value => value.GetValue<int>()));
            }
        }
        return string.Join(',', numbers) + ",";
    }
}
