/*
 * Builds the default rules that the store starts from and that a reset returns to. Each Create
 * method hangs its groups on the root it gets and returns that root, while Judge, Buffs and Skills
 * make the entries inside. In the three sets of rules an entry is a node whose own value is its id
 * and whose children hold its numbers. Table writes them in just this order and reads each as an
 * int, so order and type here belong to what the robot receives.
 */
namespace Wheelhouse.Frame;

// The rules before anyone changes them. Times are in milliseconds, among the battle parameters in seconds.
public sealed partial class ConfigurationManager
{
    /// <summary>
    /// Table writes the judge group as "13,1001,0,1002,1," and so on; the 0 of the group itself is
    /// left out. A second call on the same root throws, as its keys are taken.
    /// </summary>
    public static BaseData CreateSinglePlayerConfiguration(BaseData rootData) => rootData.AddChildren(
        Buffs(vertigo: 1500, blindness: 2500, invincible: 3000, speedUp: 3000),
        Skills(customSkill: 0),
        new("JudgeConfiguration", 0,
            Judge("Mode", 1001, 0),
            Judge("Gun", 1002, 1),
            Judge("Time", 1003, 180000),
            Judge("MaxHP", 1004, 1200),
            Judge("Hit", 1005, 100),
            Judge("ShootingFrequency", 1007, 10),
            Judge("OverheatIncrease", 1008, 0),
            Judge("OverheatCool1", 1009, 3000),
            Judge("OverheatCool2", 1010, 1500),
            Judge("IrEnable", 1030, 1),
            Judge("ArmorEnable", 1031, 0),
            Judge("BloodCalcEnable", 1032, 1),
            Judge("StickEnable", 1033, 1)));

    /// <summary>
    /// MaxSpeed is only in this set, so the judge group counts 14 entries.
    /// </summary>
    public static BaseData CreateMultiPlayerConfiguration(BaseData rootData) => rootData.AddChildren(
        Buffs(vertigo: 1500, blindness: 1500, invincible: 1500, speedUp: 1500),
        Skills(customSkill: 10000),
        new("JudgeConfiguration", 0,
            Judge("Mode", 1001, 0),
            Judge("Gun", 1002, 1),
            Judge("Time", 1003, 180000),
            Judge("MaxHP", 1004, 1200),
            Judge("Hit", 1005, 100),
            Judge("MaxSpeed", 1006, 2),
            Judge("ShootingFrequency", 1007, 8),
            Judge("OverheatIncrease", 1008, 200),
            Judge("OverheatCool1", 1009, 3000),
            Judge("OverheatCool2", 1010, 1500),
            Judge("IrEnable", 1030, 1),
            Judge("ArmorEnable", 1031, 0),
            Judge("BloodCalcEnable", 1032, 0),
            Judge("StickEnable", 1033, 1)));

    /// <summary>
    /// The empty groups must exist, or GetConfigurationTable logs an error and drops their count.
    /// The table ends in "1010,1500,0,0," because of them.
    /// </summary>
    public static BaseData CreateLABConfiguration(BaseData rootData) => rootData.AddChildren(
        new("buffConfiguration", 0),
        new("SkillConfiguration", 0),
        new("JudgeConfiguration", 0,
            Judge("Gun", 1002, 0),
            Judge("ShootingFrequency", 1007, 10),
            Judge("OverheatIncrease", 1008, 0),
            Judge("OverheatCool1", 1009, 3000),
            Judge("OverheatCool2", 1010, 1500)));

    /// <summary>
    /// The first value fixes a node's type and GetValue unboxes exactly that, so 3f must not become
    /// 3.
    /// </summary>
    public static BaseData CreateBattleParamConfiguration(BaseData rootData) => rootData.AddChildren(
        new BaseData("battleParam", 0,
            new("RadomSkillCd", 3f),
            new("VertigoTime", 1.5f),
            new("BlindnessTime", 2.5f),
            new("SpeedUpTime", 3f),
            new("InvincibleTime", 3f),
            new("DeadToInjured", 3f),
            new("ReviveGodTime", 3f),
            new("GunSpeed", 6),
            new("ChaosModeSpeed", 2),
            new("KillScore", 100),
            new("HitScore", 10),
            new("DeadScore", -50),
            new("OverheatIncrease", 130),
            new("OverheatCool1", 3000),
            new("OverheatCool2", 1000),
            new("VertigoEnable", 1),
            new("BlindnessEnable", 1),
            new("SpeedUpEnable", 1),
            new("InvincibleEnable", 1)));

    /// <summary>
    /// Builds a new tree on each call, so changed settings never reach the defaults.
    /// </summary>
    static BaseData MultiPlayerDefaults() => CreateMultiPlayerConfiguration(new(MultiPlayerKey, Application.Version));

    static BaseData BattleParamDefaults() => CreateBattleParamConfiguration(new(BattleParamKey, Application.Version));

    /// <summary>
    /// The keys of these children must be those that the files and FindChild look for.
    /// </summary>
    static BaseData Defaults() => new("ConfigurationData", Application.Version,
        CreateSinglePlayerConfiguration(new(SinglePlayerKey, Application.Version)), MultiPlayerDefaults(), BattleParamDefaults(),
        CreateLABConfiguration(new(LABKey, Application.Version)));

    /// <summary>
    /// BaseData is spelled out because a lone new(...) would be taken for the params span itself.
    /// </summary>
    static BaseData Judge(string key, int id, int value) => new(key, id, new BaseData("value", value));

    static BaseData Buffs(int vertigo, int blindness, int invincible, int speedUp) => new("buffConfiguration", 0,
        Buff("Vertigo", 1501, vertigo),
        Buff("Blindness", 1502, blindness),
        Buff("Invincible", 1503, invincible),
        Buff("SpeedUp", 1504, speedUp),
        Buff("CustomSkill", 1600, 60000000));

    static BaseData Buff(string key, int id, int duration) => new(key, id, new BaseData("cd", duration));

    /// <summary>
    /// Each buff must be an id from Buffs: 1502 is Blindness in both, though the lists differ in
    /// order.
    /// </summary>
    static BaseData Skills(int customSkill) => new("SkillConfiguration", 0,
        Skill("Blindness", 1101, 30000, buff: 1502),
        Skill("Vertigo", 1102, 10000, buff: 1501),
        Skill("Invincible", 1103, 30000, buff: 1503),
        Skill("SpeedUp", 1104, 10000, buff: 1504),
        Skill("CustomSkill", 1200, customSkill, buff: 1600));

    /// <summary>
    /// Gives four numbers in the table, such as "1101,30000,1,1502,".
    /// </summary>
    static BaseData Skill(string key, int id, int coolDown, int buff) =>
        new(key, id, new("cd", coolDown), new("buffNum", 1), new("buffID", buff));
}
