using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;

namespace Wheelhouse.Battle;

/// <summary>
/// A player's way down and back: it lies still for some seconds, then limps to a reviver. Made in the player's constructor.
/// The rules read plain fields, because an older value from the host would flip the synchronised ones back.
/// </summary>
public sealed class Revival
{
    readonly BattlePlayer player;
    readonly float safeSeconds;
    readonly Action<bool> CmdSetDeading, CmdSetBadInjured;

    /// <param name="player">Whose it is.</param>
    /// <param name="safeSeconds">For how long nobody can hit its robot after it was revived.</param>
    public Revival(BattlePlayer player, float safeSeconds)
    {
        this.player = player;
        this.safeSeconds = safeSeconds;
        Synced<bool> mIsDeading = player.Sync(false), mIsBadInjured = player.Sync(false);
        CmdSetDeading = player.Command<bool>(down =>
        {
            Debuger.LogWarning($"CmdSetDeading:{down}");
            mIsDeading.Value = down;
        });
        CmdSetBadInjured = player.Command<bool>(injured => mIsBadInjured.Value = injured);
    }

    /// <summary>Whether the own player's robot is down: from losing its health until it is revived.</summary>
    public bool IsDown
    {
        get;
        private set
        {
            field = value;
            CmdSetDeading(value);
        }
    }

    /// <summary>Whether the own player's robot is down, but may limp to a reviver.</summary>
    public bool IsBadInjured
    {
        get;
        private set
        {
            field = value;
            CmdSetBadInjured(value);
        }
    }

    /// <summary>True when the robot goes down with this health.</summary>
    public bool GoesDown(float health)
    {
        if (health > 0 || IsDown || player.State != BattlePlayer.state.Playing) return false;
        IsDown = true;
        player.mController.SendDetectionEnable(ZylDetectionType.Off);
        return true;
    }

    /// <summary>Lets the robot lie for some seconds, then look for a reviver.</summary>
    /// <param name="seconds">How long it lies.</param>
    /// <param name="tell">Told each second how many have passed, and of how many.</param>
    public IEnumerator<Wait> IBadInjuredCD(int seconds, Action<int, int> tell)
    {
        for (int passed = 0; passed < seconds; passed++)
        {
            tell(passed, seconds);
            yield return Wait.Seconds(1);
        }
        tell(seconds, seconds);
        while (!player.mController.IsConnect) yield return Wait.Frame;   // else the robot would never hear that it may limp
        IsBadInjured = true;
        player.mController.SetRobotState(RobotState.BadInjured);
        player.mController.SendDetectionEnable(ZylDetectionType.Marker);
    }

    /// <summary>True when this marker revives the robot.</summary>
    public bool RevivesAt(ZylVisionRect marker)
    {
        if (marker.GetID() != (int)EMakerId.EMakerId_Reviver || !IsBadInjured) return false;
        IsBadInjured = false;
        IsDown = false;
        player.Course.Revive(safeSeconds);
        return true;
    }
}
