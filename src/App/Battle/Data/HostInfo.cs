namespace Wheelhouse.Battle;

/// <summary>The room that this machine created or joined last, as it is kept in <see cref="BattleData"/>.</summary>
public sealed record HostInfo(
    string Name, string Mode, int Time, int HPMax, int MaxNum, int TeamCount, string IPAddress, string Guid, int BattleVersion)
{
    /// <summary>The address of a room that this machine hosts.</summary>
    public const string Here = "localhost";

    public static HostInfo? Current =>
        BattleData.Find(nameof(HostInfo)) is { } node ? TaggedFieldText.Create<HostInfo>((key, _) => node.FindChild(key)?.Value) : null;

    public bool IsHost => IPAddress == Here;
}
