using System.Runtime.InteropServices;
using Newtonsoft.Json;

namespace Wheelhouse.Bridge;

/// <summary>The robot's place in a battle.</summary>
public sealed class ZylGameRoleConfigParamValue : ZylParamValue
{
    public const int MaxPlayersSupported = 16;

    [JsonProperty] public int maxPlayer = MaxPlayersSupported, numberOfTeams, playerID;
}

/// <summary>The robot's colour in a battle, each part from 0 to 255.</summary>
public sealed class ZylGameColorConfigParamValue : ZylParamValue
{
    [JsonProperty] public int R, G, B;
}

/// <summary>What acts on the robot at the moment.</summary>
public sealed class ZylGameBuffsParamValue : ZylParamValue
{
    [JsonProperty] public List<ZylBuffInfoParamValue>? Buffs;
}

/// <summary>One effect, and the player and skill it came from.</summary>
public sealed class ZylBuffInfoParamValue : ZylParamValue
{
    [JsonProperty] public ushort buffID, fromPlayer, fromSkill;
}

/// <summary>When each skill can be used again.</summary>
public sealed class ZylSkillStatusParamValue : ZylParamValue
{
    [JsonProperty] public List<ZylSkillInfo> skillStatus = [];
}

/// <summary>A skill and the milliseconds until it can be used again.</summary>
public sealed class ZylSkillInfo
{
    public int skillID, skillCD;
}

/// <summary>Functions of the robot to switch on or off.</summary>
public sealed class ZylFunctionEnableParamValue : ZylParamValue
{
    [JsonProperty] public List<ZylFunctionEnableInfo> list = [];

    /// <summary>Switches a function on or off. Each has one switch; the last setting counts.</summary>
    public void SetFunctionEnable(ZylQxEnableFunctionType function, bool enable)
    {
        var info = list.Find(info => info.id == function);
        if (info == null)
        {
            info = new() { id = function };
            list.Add(info);
        }
        info.enable = enable;
    }
}

/// <summary>One function's switch.</summary>
public sealed class ZylFunctionEnableInfo
{
    public ZylQxEnableFunctionType id;
    public bool enable;
}

/// <summary>The functions that can be switched.</summary>
public enum ZylQxEnableFunctionType { Blooded = 2, MovementControl = 3, GunControl = 4, OffControlFunction = 5 }

/// <summary>When the blaster may fire.</summary>
public enum ZylSystemSafeMode { ShootForbidden, ShootWithCondition, ShootNoRestriction }

/// <summary>The skills of all players of a battle, as one block of bytes.</summary>
public sealed class ZylSkillTableParamValue : ZylParamValue
{
    public const int NumbersOfSkill = 2;

    // The block is a header and a record for each player: little-endian like every machine that we run on, without padding
    [StructLayout(LayoutKind.Sequential, Pack = 1)]
    readonly record struct ZylPlayerHeaders(byte playerCount, byte skillCount);

    [StructLayout(LayoutKind.Sequential, Pack = 1)]
    readonly record struct ZylPlayerSkillInfo(byte playerId, byte teamId, ushort skillA, ushort skillB);

    readonly List<ZylPlayerSkillConfigs> m_Configs = [];

    public ZylSkillTableParamValue() => EncodeType = ZylParamValueType.Struct;

    public void AddPlayer(ZylPlayerSkillConfigs player) => m_Configs.Add(player);

    public override byte[] EncodeStruct()
    {
        ReadOnlySpan<ZylPlayerHeaders> header = [new((byte)m_Configs.Count, NumbersOfSkill)];
        ReadOnlySpan<ZylPlayerSkillInfo> players = [.. m_Configs.Select(static player =>
            new ZylPlayerSkillInfo((byte)player.PlayerID, (byte)player.TeamID, (ushort)player.SkillA, (ushort)player.SkillB))];
        return [.. MemoryMarshal.AsBytes(header), .. MemoryMarshal.AsBytes(players)];
    }
}

/// <summary>One player's two skills.</summary>
public sealed class ZylPlayerSkillConfigs(int playerId, int teamId)
{
    public readonly int PlayerID = playerId, TeamID = teamId;
    public ZylSkillID SkillA, SkillB;
}

/// <summary>The skills of a battle.</summary>
public enum ZylSkillID { MagneticStorm = 1108, ReverseOperation = 1109, BulletInvalid = 1117, Dazzled = 1119 }
