using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Cockpit;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleEventID;

namespace Wheelhouse.Battle;

/// <summary>The screen of a match with blasters: its time runs out, and the own robot can go down and be revived.</summary>
public abstract class ViewBattlePlayFight : ViewBattlePlay
{
    const float UnknownHealth = -1;

    [At("Panels/TimePanel")] readonly MatchTimer timer = null!;
    [At("Down/DeadPanel")] readonly Node deadPanel = null!;
    [At("Down/DeadPanel/CD")] readonly Countdown countdown = null!;
    [At("Down/ReviveTipsPanel")] readonly Node reviveTip = null!;
    [At("Down/RevivePanel")] readonly MarkerEffect revived = null!;
    bool knowsHealth, isDown;

    /// <summary>The own robot has hit an opponent.</summary>
    protected abstract void OnDamageDone(float damage);

    protected override void OnCreate()
    {
        base.OnCreate();
        this.Bus(EventID_BattleTimeChange, (long seconds) => timer.Show((int)seconds));
        this.Bus(EventID_SycnRobotInfo, (int player, int _, float health) =>
        {
            if (player == mCurrPlayerID) OnOwnHealth(health);
        });
        this.Bus(EventID_RobotAttackSuccess, (int attacker, float damage) =>
        {
            if (attacker == mCurrPlayerID) OnDamageDone(damage);
        });
    }

    protected override void OnStart()
    {
        timer.Show(GameRules.Match.Time.Value / 1000);
        base.OnStart();
    }

    protected override void OnDestroy()
    {
        Sounds.KnockedOut = false;
        base.OnDestroy();
    }

    protected override void OnBattleEnd(int result)
    {
        base.OnBattleEnd(result);
        deadPanel.Active = reviveTip.Active = false;
    }

    /// <summary>
    /// Shows the own robot's way back, for the mode's event that tells of it: it lies still for some seconds, then it may limp to a
    /// reviver.
    /// </summary>
    protected void OnBadInjuredCD(int elapsed, int total)
    {
        if (IsOver) return;
        isDown = true;
        Cockpit.LiesStill = deadPanel.Active = elapsed < total;
        reviveTip.Active = elapsed >= total;
        if (!deadPanel.Active) countdown.Node.Active = false;
        else if (!countdown.Node.Active) countdown.Start(total - elapsed);
    }

    /// <summary>Call it when the own robot has been revived, of which each mode has an event of its own.</summary>
    protected void OnRobotRevive(ZylVisionRect reviver)
    {
        reviveTip.Active = false;
        revived.Flash(reviver);
    }

    /// <summary>The health is told again whenever anything about the player changes.</summary>
    void OnOwnHealth(float health)
    {
        knowsHealth |= health != UnknownHealth;
        bool down = knowsHealth && health <= 0;
        Sounds.KnockedOut = down;
        if (down != isDown) deadPanel.Active = down && !IsOver;
        isDown = down;
    }
}
