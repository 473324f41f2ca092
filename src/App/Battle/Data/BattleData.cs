using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;

namespace Wheelhouse.Battle;

/// <summary>The battle's node in the data pool, which its logic writes and its screens read.</summary>
public static class BattleData
{
    public const string Key = "BattleData";

    /// <summary>
    /// What the seat of this machine holds: Name, TeamID, ID, IsHost, TeamCount, AvatarID, and outside Team rooms ColorID.
    /// </summary>
    public const string LocalPlayerData = "LocalPlayerData";

    /// <summary>The settings of an Arena or Race room.</summary>
    public const string LocalJudgeData = "LocalJudgeData";

    /// <summary>The settings of a Team room.</summary>
    public const string HostJudgeData = "HostJudgeData";

    /// <summary>Of this machine's seat.</summary>
    internal static readonly BattleValue<int> PlayerID = new(LocalPlayerData, "ID", -1), TeamID = new(LocalPlayerData, "TeamID", Teams.Red);

    /// <summary>A Team room's gun: 0 is beads, 1 infrared.</summary>
    internal static readonly BattleValue<int> GunType = new(HostJudgeData, "GunType", (int)ZylGunType.Infrared);

    /// <summary>Whether robots that are down come back.</summary>
    internal static readonly BattleValue<bool> ReviveEnable = new(HostJudgeData, "ReviveEnable", true);

    /// <summary>The strongholds in use, a bit each.</summary>
    internal static readonly BattleValue<int> Stronghold = new(HostJudgeData, "Stronghold", 0);

    /// <summary>"Arena", "Race" or "Team"; empty before the first room.</summary>
    public static string Mode => HostInfo.Current?.Mode ?? "";

    /// <summary>The id of this machine's player; -1 without a seat.</summary>
    public static int LocalID => PlayerID.Value;

    public static BaseData? Find(string node) => DataPool.FindChild(Key, node);

    /// <summary>How a colour number or team looks on the screen; neutral for one that has no colour.</summary>
    public static Color ColorOf(int index) =>
        index >= 0 && index < GlobeValue.CommonPlayerUIColors.Length ? GlobeValue.CommonPlayerUIColors[index] : Color.White;

    /// <summary>Sets children of a node and creates what is missing. Null once the module has ended.</summary>
    internal static BaseData? Write(string node, object value, params IEnumerable<(string Key, object Value)> children) =>
        DataPool.FindChild(Key) is { } root ? Write(root, node, value, children) : null;

    internal static BaseData Write(BaseData parent, string key, object value, IEnumerable<(string Key, object Value)> children)
    {
        var node = parent.FindChild(key) ?? parent.CreatChildData(key, value);
        foreach (var child in children) (node.FindChild(child.Key) ?? node.CreatChildData(child.Key, child.Value)).Value = child.Value;
        return node;
    }

    internal static void Delete(string node) => DataPool.FindChild(Key)?.DeleteChildData(node);
}
