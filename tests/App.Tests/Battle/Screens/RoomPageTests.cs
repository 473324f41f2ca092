/*
 * Plays the room page on several screens at once: P0, the host, acts through Choose, and the
 * guests are read or clicked through their own Headless. ToRoomPage brings the players into the
 * room with their guides closed; the test about the waiting view joins by hand instead, because it
 * watches the moment of entry. What one player does has to reach the others, so Seconds or the
 * wait inside Choose stands between an action and the check of its effect. The checks cover the
 * settings, the ready countdown with its withdrawal, and the driving preview.
 */
using System.Numerics;
using Engine;
using Wheelhouse.Battle;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleEventID;

namespace App.Tests.Battle.Screens;

public sealed class RoomPageTests : ScreenTest
{
    [Fact]
    public void The_host_is_listed_first_and_only_it_changes_the_settings()
    {
        // Three players are needed, so that P1 can leave while P2 still keeps the host from being
        // alone.
        ToRoomPage(3);
        var guest = P[2].App.Headless;
        Assert.Equal(["P0 Host", "P1", "P2 You"], Rows(guest, "PlayersInfo/Players"));
        Assert.Throws<HeadlessException>(() => guest.Click("Time/ButtonSelect/More"));

        foreach (string path in (string[])["Time/ButtonSelect/More", "Armor/ButtonSelect/Less", "Speed/ButtonSelect/More"]) Choose(path);
        // Choosing water beads opens a question. Cancel leaves the infrared blaster in force and
        // its toggle on; only OK, in the second round, changes the row that the guest reads.
        Choose("WaterToggle");
        Choose("InfoShowNode/Card/Panel/CancelButton");
        Assert.True(Use.Find("VirtualToggle").Get<Toggle>()!.IsOn);
        // The range drops the first row, which is no subject here. The number and its unit are
        // joined by a no-break space, so a plain space in the expected text would not match.
        Assert.Equal(["Time 4\u00a0min", "Health 1100", "Speed Fast", "Blaster Infrared"], Rows(guest, "RoomSettingPanel")[1..]);
        Choose("WaterToggle");
        Choose("InfoShowNode/Card/Panel/OKButton");
        Assert.Equal("Blaster Water beads", Rows(guest, "RoomSettingPanel")[^1]);
        Assert.Empty(P[2].Said(BattleArenaEventID.EventID_SetRoomInfo));

        P[1].Leave();
        Seconds(1);
        Assert.Equal(["P0 You, host", "P2"], Rows("PlayersInfo/Players"));
        var alone = Use.Find("Alone").Get<CanvasGroup>()!;
        Assert.Equal(0, alone.Alpha);
        P[2].Leave();
        Seconds(1);
        Assert.Equal(1, alone.Alpha);
        Choose("ReadyButton");
        Seconds(1);
        Assert.Equal(0, alone.Alpha);   // nobody can join any more
        Choose("ReadyButton");
        Seconds(1);
        Assert.Equal(1, alone.Alpha);
    }

    [Theory, InlineData(0.03), InlineData(0.15)]
    public void A_room_stays_light_once_it_shows(double delay)
    {
        Testbed.Network.Delay = (delay, delay);
        ToLobby(2);
        P[0].Create();
        Until(() => P[1].Heard is not null, seconds: 1);
        P[1].Join(P[1].Heard!);
        Until(() => P[1].Said(BattleEventID.EventID_EnterRoom).Length > 0, seconds: 2);
        // The check comes before each Run, so the state right after entering is covered too.
        // Assert.All passes on an empty collection: a waiting view may exist meanwhile as long as
        // its alpha is 0, and it must be gone after the 90 rounds.
        for (int frame = 0; frame < 90; frame++)
        {
            Assert.All(P[1].App.Scene.All<ViewWaitting>(), waiting => Assert.Equal(0, waiting.Node.Get<CanvasGroup>()!.Alpha));
            Use.Run();
        }
        Assert.Empty(P[1].App.Scene.All<ViewWaitting>());
    }

    [Fact]
    public void Beads_need_their_blaster_and_getting_ready_needs_the_robot()
    {
        ToRoomPage(1);
        // The robot reports an empty device list, so choosing water brings up the notice that the
        // blaster is missing, and OK then leaves the infrared toggle on.
        P[0].Robot.Push(ZylKeys.ZylVyrmekSystemWorkingDevices, """{"list":[]}""");
        Seconds(0.1f);
        Choose("WaterToggle");
        Assert.True(P[0].Shows("popup_guntype_noconect_desc"));
        Choose("InfoShowNode/Card/Panel/OKButton");
        Assert.True(Use.Find("VirtualToggle").Get<Toggle>()!.IsOn);

        P[0].Robot.Drop();
        Seconds(1);
        // Closes what the lost robot may have opened, so that the ready click meets the page
        // itself and not a prompt.
        P[0].In(InfoShow.ClosePrompt);
        Choose("ReadyButton");
        Assert.True(P[0].Shows("battle_room_connectrobot"));
        Assert.False(Use.Find("ReadyButton").Get<Toggle>()!.IsOn);
    }

    /// <summary>
    /// The two cases lie on either side of the loading page: after 1 second the button shows 2 and
    /// the page is closed, after 2.7 seconds it shows 1 and the page is already open. A withdrawal
    /// has to undo both.
    /// </summary>
    [Theory]
    [InlineData(1.0f, "2", false)]
    [InlineData(2.7f, "1", true)]
    public void A_withdrawal_calls_the_start_off_however_late(float after, string number, bool loads)
    {
        ToRoomPage(2);
        Choose("ReadyButton");
        Assert.DoesNotContain(P[0].App.Scene.Focus.Reachable(), widget => widget.Node.Name != "ReadyButton");
        P[1].Ready();
        Seconds(after);
        Assert.Equal((number, loads), (Use.Text("ReadyButton/Seconds"), IsOpen(ModuleType.MT_Loading)));

        P[1].Ready(false);
        // Four seconds outlast the rest of the countdown, so a start that had not been called off
        // would show by now.
        Seconds(4);
        Assert.False(IsOpen(ModuleType.MT_Loading));
        Assert.True(Shown("ReadyButton/Cancel"));
        // P1's withdrawal leaves the host itself ready, with the cancel mark showing. Escape takes
        // that back too, and only then does the back button lead to the lobby.
        Use.Tap(Key.Escape);
        Seconds(0.6f);
        Assert.False(P[0].Seat!.IsReady);
        Choose("TopBar/BackButton");
        Assert.True(Shown("LobbyPanel"));
    }

    [Fact]
    public void Withdrawing_unlocks_the_whole_page_though_the_pointer_rests_on_a_locked_button()
    {
        ToRoomPage(2);
        Choose("ReadyButton");
        // While the host is ready the focus can reach the ready button alone. This click leaves
        // the pointer on a locked button, where it still rests when Escape unlocks the page.
        Choose("TopBar/BackButton");
        Use.Tap(Key.Escape);
        Seconds(0.6f);
        Choose("Time/ButtonSelect/More");
        Assert.Equal("Time 4\u00a0min", Rows(P[1].App.Headless, "RoomSettingPanel")[1]);
    }

    [Fact]
    public void The_preview_drives_without_firing_and_gives_everything_back_when_the_room_ends_around_it()
    {
        ToRoomPage(2);
        var (guest, body, shots) = (P[1].App.Headless, P[1].Robot.Body, 0);
        body.Shot += _ => shots++;
        Assert.InRange(Drive(), 0, 0.02f);
        guest.Click("FPVButton");
        Seconds(0.5f);
        Assert.InRange(Drive(), 0.3f, 3);
        guest.Tap(Key.Escape);
        Seconds(1);
        Assert.InRange(Drive(), 0, 0.02f);
        // The preview is opened a second time so that the host's leaving finds it open. The second
        // True and False in the list below come from this round, and the False has to come without
        // anybody closing the preview.
        guest.Click("FPVButton");
        Seconds(0.5f);
        Assert.Equal(0, shots);

        P[0].Leave();
        Seconds(6);
        Assert.True(P[1].Shows("battle_lose_connect_server") && guest.Find("LobbyPanel").Shown);
        Assert.Equal(["True", "False", "True", "False"], P[1].Said(CommonEventID.Event_RobotEnterFPV));
        Assert.Equal(PointerMode.Free, P[1].App.Window.Pointer);

        // Holds W for a second while asking for a shot, then allows half a second to roll out. The
        // result is the straight distance between start and end: close to 0 outside the preview,
        // at least 0.3 within it.
        float Drive()
        {
            var before = body.Node.WorldPosition;
            guest.Scene.Input.Press(Key.W);
            P[1].Control.SendFire(1);
            Seconds(1);
            guest.Scene.Input.Release(Key.W);
            Seconds(0.5f);
            return Vector3.Distance(before, body.Node.WorldPosition);
        }
    }
}
