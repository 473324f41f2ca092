namespace Wheelhouse;

public sealed partial class Configuration
{
    /// <summary>The port on which battle rooms are announced.</summary>
    public int RoomPort => Value(47777);

    /// <summary>The port on which a room's host takes its guests.</summary>
    public int BattlePort => Value(47778);

    /// <summary>The address on which a room's host takes its guests; by default all of this machine's.</summary>
    public string BattleAddress => Value("0.0.0.0");
}
