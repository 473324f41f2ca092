/*
 * Sends bursts of claims from one player and checks how many the others accept, and when. Some
 * bursts are forged or called directly in the cheat's application; others are honest and pile up
 * while Stall cuts a machine off. The same limits must satisfy both: a claim counts no sooner than
 * play allows, yet what was really earned during a stall still counts in the end. Most tests
 * therefore look at a value shortly after the burst and again once the time for it has passed.
 */
using App.Tests.Battle.Screens;
using Wheelhouse.Battle;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using Wheelhouse.Virtual;
using Wheelhouse.World;

namespace App.Tests.Battle;

/// <summary>
/// What a cheat gains by telling everything at once, and that nobody loses by it whose computer stood still or whose line held messages
/// back.
/// </summary>
public sealed class CheatTests : ModeTest
{
    /// <summary>Two seconds in which nothing reaches a machine or leaves it; all of it then comes at once.</summary>
    void Stall(Contestant player, int times, Action<int> meanwhile)
    {
        player.App.Machine.Cut = true;
        for (int i = 0; i < times; i++)
        {
            meanwhile(i);
            Seconds(2f / times);
        }
        player.App.Machine.Cut = false;
    }

    [Fact]
    public void Checkpoints_count_at_once_only_when_they_can_have_been_reached_by_then()
    {
        Open("Race", players: 3);
        P[0].Send(BattleRaceEventID.EventID_SetRoomInfo, 5, 2, 2);
        Seconds(0.5f);
        ToPlay();
        int Counted(int player) => P[0].Manager.Judge!.GetPlayer<BattlePlayerRace>(player)!.CurrentCheckPointID;

        var cheat = (BattlePlayerRace)P[1].Player!;
        P[1].In(() =>
        {
            for (int count = 1; count <= 10; count++) cheat.CmdSetCurrentCheckPointID(count);
        });
        Seconds(2);
        Assert.Equal(4, Counted(1));   // two at once, then one each 0.8 s

        // The sightings are a second apart but arrive together. Both count within half a second
        // because two are accepted at once.
        Stall(P[2], times: 2, i => P[2].See(11 + i));
        Seconds(0.5f);
        Assert.Equal(2, Counted(2));
    }

    [Fact]
    public void Hits_count_at_the_rate_of_fire_and_none_is_lost()
    {
        ToRoom(3);
        ToPlay();
        FaceOff(P[0], P[1]);
        Stall(P[1], times: 10, _ => Fire(P[0]));
        Seconds(2.2f);
        // Ten hits of 100 from 1200 leave 200, so all the shots fired during the stall have
        // counted.
        Assert.Equal(200, P[1].Player!.HP);

        var hit = new NetWriter().Put(NetMessage.Floor);
        var forged = new FloorMessage(FloorMessageKind.Hit) { Gun = ZylGunType.Infrared, Plate = 1, Target = 0 };
        hit.Write(forged.Write(new byte[IFloor.LongestMessage]));
        P[2].In(() =>
        {
            for (int i = 0; i < 12; i++) P[2].Forge(0, hit);
        });
        Seconds(1);
        // Twelve hits at once would take all 1200. In one second the rate of fire lets four to six
        // through.
        Assert.InRange(P[0].Player!.HP, 600, 800);

        static void Fire(Contestant shooter)
        {
            shooter.Control.SendFire(1);
            shooter.Control.SendFire(0);
        }
    }

    [Fact]
    public void A_stronghold_is_held_for_as_long_as_it_was_though_the_host_stood_still()
    {
        Open("Team", players: 2);
        ToPlay();
        var guest = (BattlePlayerTeam)P[1].Player!;
        // Twenty claims of 0.1 s make 2 s of holding, worth 40 at 20 a second.
        Stall(P[0], times: 20, _ => P[1].In(() => guest.CmdHoldStrongHold(20, 0.1f)));
        Seconds(0.5f);
        // Half a second after the stall about 10 of the 40 have been credited: the backlog is paid
        // out at the normal rate, not in one go.
        Assert.InRange(guest.HoldCount, 8, 14);
        Seconds(1.7f);
        Assert.Equal(40, guest.HoldCount, 0.01);
    }

    [Fact]
    public void On_a_slow_host_a_captured_stronghold_keeps_nobody_from_the_next()
    {
        Open("Team", players: 2);
        ToPlay();
        var guest = (BattlePlayerTeam)P[1].Player!;
        for (int i = 0; i < 55; i++)
        {
            P[1].In(() => guest.CmdHoldStrongHold(20, 0.2f));   // the guest's time passes twice as fast as the host's
            Seconds(0.1f);
        }
        // The guest claims 11 s while the host sees 5.5 s. Even those would give 110, but one
        // stronghold yields no more than 100.
        Assert.Equal(100, guest.HoldCount, 0.01);
        P[1].In(() => guest.CmdHoldStrongHold(21, 0.2f));
        Seconds(0.3f);
        // The new claim of 0.2 s adds its 4 promptly, so the time claimed in excess on the first
        // stronghold doesn't hold it up.
        Assert.Equal(104, guest.HoldCount, 0.01);
    }

    [Fact]
    public void Holds_that_take_no_time_do_not_wait_to_come_all_at_once()
    {
        Open("Team", players: 2);
        ToPlay();
        var cheat = (BattlePlayerTeam)P[1].Player!;
        P[1].In(() =>
        {
            cheat.CmdHoldStrongHold(20, 1);
            // Claims of no time, queued behind one of a full second. If they waited for it, their
            // results would all come in a single frame.
            for (int i = 0; i < 100; i++) cheat.CmdHoldStrongHold(20, 0);
        });
        int most = 0;
        for (int frame = 0; frame < 90; frame++)
        {
            Seconds(1 / 60f);
            // Said clears what it returns, so this is the number of results in one frame.
            most = Math.Max(most, P[0].Said(BattleTeamEventID.EventID_HoldStrongholdResult).Length);
        }
        Assert.InRange(most, 1, 2);
    }

    [Fact]
    public void A_robot_is_knocked_out_again_only_after_it_can_have_risen()
    {
        ToRoom(3);
        ToPlay();
        var (cheat, friend) = ((BattlePlayerArena)P[1].Player!, (BattlePlayerArena)P[2].Player!);
        P[1].In(() =>
        {
            cheat.CmdSetHP(0);
            // The damage is credited to the friend. Five claims against a robot that is already
            // down must bring one knockout.
            for (int i = 0; i < 5; i++) cheat.CmdSetDamageDone(friend.ID, 100);
        });
        Seconds(7);
        Assert.Equal(1, friend.KillCount);

        for (int i = 0; i < 50; i++)
        {
            P[1].In(() =>
            {
                cheat.CmdSetHP(0);
                cheat.CmdSetDamageDone(friend.ID, 100);
                // Claims to have risen at once, so that the next round could count as a new
                // knockout 0.2 s later.
                cheat.CmdSetHP(1200);
            });
            Seconds(0.2f);
        }
        Assert.InRange(friend.KillCount, 4, 5);   // three or four more in 10 s, of which it lies 3 each time
    }
}
