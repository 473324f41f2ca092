namespace Wheelhouse.Frame;

/// <summary>The rules of the game: those that robots judge by, and the parameters that a battle's host may change.</summary>
public sealed class ConfigurationManager() : DataStore<ConfigurationManager>(new("ConfigurationData", Application.Version,
    RuleDefaults.SinglePlayer(), RuleDefaults.MultiPlayer(), RuleDefaults.BattleParam(), RuleDefaults.LAB()))
{
    static readonly StoreFile
        singlePlayerFile = new("SinglePlayerConfiguration.xml"),
        multiPlayerFile = new("MultiPlayerConfiguration.xml"),
        battleParamFile = new("BattleParamConfiguration.xml");

    static BaseData SinglePlayer => Root.FindChild("SinglePlayerConfigurationData")!;

    static BaseData MultiPlayer => Root.FindChild("MultiPlayerConfigurationData")!;

    static BaseData BattleParam => Root.FindChild("BattleParamConfigurationData")!;

    static BaseData LAB => Root.FindChild("LABConfigurationData")!;

    public static void LoadConfigurationFormXml()
    {
        singlePlayerFile.Load(SinglePlayer);
        multiPlayerFile.Load(MultiPlayer);
        battleParamFile.Load(BattleParam);
    }

    /// <summary>Brings back this user's parameters after a battle that was played by another host's.</summary>
    public static void LoadBattleParamConfigurationFromXml()
    {
        StoreFile.Copy(RuleDefaults.BattleParam(), BattleParam);
        battleParamFile.Load(BattleParam);
    }

    public static void SaveSinglePlayerSettingToXml() => singlePlayerFile.Save(SinglePlayer);

    public static void SaveBattleParamSettingToXml() => battleParamFile.Save(BattleParam);

    /// <summary>Writes nothing: what a battle lobby changes holds until the program ends.</summary>
    public static void SaveSettingToXml() { }

    /// <summary>Puts the multiplayer rules back to their defaults, also in their file.</summary>
    public static void ResetAllConfiguration()
    {
        StoreFile.Copy(RuleDefaults.MultiPlayer(), MultiPlayer);
        multiPlayerFile.Save(MultiPlayer);
    }

    /// <summary>The same for the battle parameters.</summary>
    public static void ResetBattleParamConfiguration()
    {
        StoreFile.Copy(RuleDefaults.BattleParam(), BattleParam);
        battleParamFile.Save(BattleParam);
    }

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
