/*
 * Follows an update from the download to the restarted robot, with the failures, lost links and
 * closed pages that can come between. Most tests open the page, click Install and wait in
 * simulated time while the virtual robot plays its part. Others skip the robot's part by pushing
 * faults and battery values, or by handing a report straight to the upgrade controller. The update
 * of the gamepad and the prompts about versions that do not fit together are covered as well.
 */
using System.Formats.Tar;
using Engine;
using Wheelhouse;
using Wheelhouse.Accounts;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using Wheelhouse.Maintenance;
using Wheelhouse.Virtual;
using static Wheelhouse.Bridge.ZylKeys;
using static Wheelhouse.Frame.FirmwareUpgradeState;

namespace App.Tests.Maintenance;

public sealed class UpgradeTests : FirmwareTest
{
    const string Success = "firmware_upgrade_suc_desc", Request = "firmware_upgrade_device_request_desc";

    /// <summary>
    /// Without codes it pushes an empty list, which takes back the faults of an earlier call.
    /// </summary>
    void PushFaults(params int[] codes) => Push(ZylVyrmekSystemExceptions, $$"""{"list":[{{string.Join(',', codes)}}]}""");

    /// <summary>
    /// Hands one event to the controller as if the library had called it, with the value in the
    /// first of four bytes. In the tests below kind 4 carries the result: 1 leads to the word of
    /// success and 2 to that of failure.
    /// </summary>
    static void Report(uint kind, byte value) =>
        ZylFirmwareUpgradeController.Instance.OnEventCallback(new(ZylBridgeEventType.FirmwareUpgrade, kind), [value, 0, 0, 0], 0);

    /// <summary>
    /// OpenWrite does not shorten the file, so the first byte changes and the length stays. A
    /// comparison of sizes would not notice it.
    /// </summary>
    void DamageModule()
    {
        using var file = File.OpenWrite(CachedModule);
        file.WriteByte(0);
    }

    [Fact]
    public void The_update_comes_by_itself_is_installed_on_a_click_and_stays()
    {
        Assert.Equal("1516", States);
        AssertPrompts();
        OpenPage();
        Assert.Equal("V00.06.0200 | 1.50MB | 2026.05.12", Headless.Text("PageWaitInstall/Root/version"));
        Assert.Equal(4, Headless.Find("PageWaitInstall/Root/ScrollView/Viewport/viewcontent").Children.Count);
        // Both sides of the limit: at 49 the button is locked and the text says that the battery
        // is low, at 50 it can be clicked.
        foreach (int battery in (int[])[49, 50])
        {
            Push(ZylVyrmekBatteryPowerPercent, $"{battery}");
            Assert.Equal(battery == 50, CanClick(Install));
            Assert.Equal(battery == 49, Headless.Find("PageWaitInstall/Root/desc").Get<States>()!.IsActive("low"));
        }

        Click(Install, 1.6f);
        Assert.Equal(("50%", false), (Headless.Text("PageTranslatting/Root/Progress/downing"), CanClick(Back)));
        Headless.Seconds(8);
        // The robot restarts and its link is gone, yet the state holds and the way back stays
        // locked; the loss must not be taken for a broken transfer.
        Assert.Equal((DeviceUpgradeing, false, false),
            (Firmware.State, ZylConnectionController.Instance.IsDeviceConnected, CanClick(Back)));
        Headless.Seconds(4);
        AssertPrompts(Success);
        Click(Confirm, 2);
        Assert.Equal((false, false), (IsPageOpen, Headless.Find(Badge).Active));

        string package = PathOf($"FirmwareUpgradeEncrypted/{New}.tar");
        // Tar archives are padded to whole blocks of 20 records of 512 bytes, that is 10,240
        // bytes.
        Assert.Equal(0, new FileInfo(package).Length % 10240);
        // The platform's own reader opens the package as a second opinion. With overwriteFiles
        // off, a name that occurs twice would throw.
        TarFile.ExtractToDirectory(package, Directory.CreateDirectory(PathOf("unpacked")).FullName, overwriteFiles: false);
        Assert.Equal(5, Directory.GetFiles(PathOf("unpacked")).Length);

        // A new start with the updated robot: the version has stayed and the badge has nothing to
        // offer.
        StartLinked();
        Assert.Equal(("12", New, false), (States, Headless.Text("FirmVersion"), Headless.Find(Badge).Active));
    }

    [Theory]
    [InlineData(Mishap.Transfer, "firmware_upgrade_install_popup_trans_error_desc")]
    [InlineData(Mishap.Install, "firmware_upgrade_faild_desc")]
    [InlineData(null, "firmware_upgrade_install_popup_trans_break_desc")]
    public void A_failure_is_told_keeps_the_old_version_and_the_next_try_works(Mishap? mishap, string prompt)
    {
        OpenPage();
        // A mishap is ordered before the click. The row without one loses the link instead, a
        // second into the transfer.
        if (mishap is { } ordered) Fail(ordered);
        Click(Install, 1);
        if (mishap is null) Robot.Drop();
        Headless.Seconds(12);
        // Also called in the rows that never dropped the link, so that the three go on alike.
        Robot.Restore();
        AssertPrompts(prompt);
        Assert.Equal(Old, RobotVersion);
        Click(Confirm);
        // Nothing is reset before the second try: a mishap spoils one attempt only.
        Click(Install, 13);
        AssertPrompts(Success);
        Assert.Equal(New, RobotVersion);
    }

    [Fact]
    public void A_robot_whose_installation_failed_asks_for_it_at_each_new_link_until_one_works()
    {
        OpenPage();
        Fail(Mishap.Install);
        Click(Install, 13);
        Click(Confirm);
        Click(Back, 2);
        // Cancel comes first: the next round then starts without a prompt, so a refusal holds
        // until the link is made anew. Confirm installs, and the link after that brings no
        // request.
        foreach (string answer in (string[])[Cancel, Confirm])
        {
            AssertPrompts();
            Relink();
            AssertPrompts(Request);
            Click(answer, 14);
        }
        AssertPrompts(Success);
        Click(Confirm, 3);
        Relink();
        AssertPrompts();

        // Two seconds without the robot let the loss be noticed, and three with it leave time for
        // the link and the request.
        void Relink()
        {
            Robot.Drop();
            Headless.Seconds(2);
            Robot.Restore();
            Headless.Seconds(3);
        }
    }

    [Fact]
    public void The_word_of_a_failure_goes_when_the_robot_tries_again_by_itself()
    {
        OpenPage();
        Fail(Mishap.Install);
        Click(Install, 13);
        Robot.Drop();
        Headless.Seconds(0.6f);
        Robot.Restore();
        Headless.Seconds(3);
        // The request lies above the older word of the failure, which nobody has confirmed.
        AssertPrompts("firmware_upgrade_faild_desc", Request);
        // One Return answers the request. The older prompt must go without a key, since the robot
        // is installing again.
        Headless.Tap(Key.Return);
        Headless.Seconds(3);
        Assert.Equal(DeviceUpgradeing, Firmware.State);
        AssertPrompts();
        Headless.Seconds(10);
        AssertPrompts(Success);
    }

    [Fact]
    public void Back_from_the_page_the_focus_is_on_the_way_into_it()
    {
        OpenPage();
        Robot.Drop();
        Headless.Seconds(1);
        Click(Back, 3);
        Robot.Restore();
        Headless.Seconds(3);
        Assert.Equal((true, "ButtonEnterSinglePlayer"), (Headless.Find(Badge).Shown, Scene.Focus.Current?.Node.Name));   // it came too late

        // This time the robot is linked, so the badge is there when the menu returns and can take
        // the focus.
        OpenPage();
        Click(Back, 3);
        Assert.Equal(Headless.Find(Badge), Scene.Focus.Current?.Node);
        // The same rule for another entry: coming back from the battle, the focus is on the button
        // that led there.
        Click("ButtonEnterBattle", 4);
        EventMachine.SendEvent(CommonEventID.Event_Logic_EnterMenu);
        Headless.Seconds(3);
        Assert.Equal("ButtonEnterBattle", Scene.Focus.Current?.Node.Name);
    }

    [Fact]
    public void A_robot_that_stays_away_frees_the_page_after_five_minutes()
    {
        OpenPage();
        Fail(Mishap.Away);
        // At 305 seconds the page is still locked and at 310 it is free, so the five minutes do
        // not run from the click but from a few seconds later, when the transfer is over.
        Click(Install, 305);
        Assert.False(CanClick(Back));
        Headless.Seconds(5);
        Click(Back, 2);
        Assert.False(IsPageOpen);
    }

    [Fact]
    public void The_word_about_the_left_network_goes_when_it_is_joined_again()
    {
        // Read before the robot's network is left, because the test has to join it again by this
        // name.
        string robots = ZylConnectionController.Instance.TargetSSID!;
        OpenPage();
        Click(Install, 4);
        foreach (var (network, prompts) in
            ((string, string[])[])[("Wheelhouse Router", ["firmware_upgrade_popup_ssid_change_desc"]), (robots, [])])
        {
            Assert.True(Robot.Machine.WiFi.JoinVirtual(network));
            Headless.Seconds(1);
            AssertPrompts(prompts);
        }
    }

    [Theory, InlineData(true), InlineData(false)]
    public void Leaving_the_robots_network_while_it_installs_is_told_and_a_robot_there_ends_the_wait(bool signedIn)
    {
        OpenPage();
        Click(Install, 4);
        Assert.True(Robot.Machine.WiFi.JoinVirtual("Wheelhouse Router"));
        Headless.Seconds(2);
        AssertPrompts("firmware_upgrade_popup_ssid_change_desc");
        // Without an account the menu must not open when the wait ends. The stored models go
        // first, then the event tells the application that its token is no longer valid.
        if (!signedIn)
        {
            AccountManager.Instance.DeleteModelsInFileAndMemory();
            EventMachine.SendEvent(CommonEventID.Event_Logic_TokenInvalid);
            Headless.Seconds(2);
        }
        // Tells of a connected robot while the machine is still in the other network, which is
        // enough to end the wait.
        EventMachine.SendEvent(FUEventID.Event_DeviceConectChange, true);
        Headless.Seconds(2);
        Assert.NotEqual(DeviceUpgradeing, Firmware.State);
        Assert.Equal((false, signedIn), (IsPageOpen, IsViewOpen(ModuleType.MT_Menu)));
    }

    [Fact]
    public void A_result_that_comes_with_the_page_closed_opens_it_without_a_prompt()
    {
        // Kind 4 with value 1, a success, while no page is there to show it. The page follows
        // between one and four seconds later.
        Report(4, 1);
        Headless.Seconds(1);
        Assert.False(IsPageOpen);
        Headless.Seconds(3);
        Assert.Equal((true, true), (IsPageOpen, GlobeValue.IsInUpgrading));
        Assert.Equal(["Event_UpgradeStatus 1"], Said("Event_UpgradeStatus"));
        AssertPrompts();
        Click(Back, 2);
        // Leaving the page ends the upgrading mode that its opening has set.
        Assert.False(GlobeValue.IsInUpgrading);
    }

    [Fact]
    public void The_pages_of_the_three_outcomes_stay_hidden_and_retry_closes_the_failure()
    {
        OpenPage();
        Assert.All(["PageUpdateSuccess", "PageCheckFailed", "PageUpdateFailed"], (string page) => Assert.False(Headless.Find(page).Active));
        // Made visible by hand, because the outcome is told by a prompt and the page does not
        // appear by itself.
        Headless.Find("PageUpdateFailed").Active = true;
        Headless.Run();
        Click("PageUpdateFailed/ButtonOK");
        Assert.Equal((false, WaitInstall), (Headless.Find("PageUpdateFailed").Active, Firmware.State));
    }

    [Fact]
    public void The_checking_page_runs_its_frames_backwards()
    {
        OpenPage();
        EventMachine.SendEvent(FUEventID.Event_UIChangeState, LoadCheckingCfg, false);
        // A short lead, so that the looks below, 0.25 seconds apart, do not fall on the change of
        // a frame.
        Headless.Seconds(0.1f);
        // After frame 0 comes the last one, then 1, then 0 again.
        foreach (int shown in (int[])[0, 2, 1, 0])
        {
            var frames = Headless.Find("PageChecking/Image").Children;
            Assert.Same(frames[shown], Assert.Single(frames, frame => frame.Active));
            Headless.Seconds(0.25f);
        }
    }

    [Theory, InlineData(true), InlineData(false)]
    public void A_damaged_module_is_never_sent_and_is_fetched_again_on_a_click(bool restart)
    {
        DamageModule();
        // With a restart the damage is found while the cache is read; without one it is found on
        // the click on Install, before anything is packed.
        if (restart) StartLinked();
        OpenPage();
        if (!restart) Click(Install);
        Assert.Equal(HaveNewCfgDown, Firmware.State);
        // No package was made, so there was nothing that could have been sent.
        Assert.False(File.Exists(PathOf($"FirmwareUpgradeEncrypted/{New}.tar")));
        Click("PageWaitDown/Root/ButtonOK");
        Click(Install, 13);
        Assert.Equal(New, RobotVersion);
    }

    [Theory, InlineData("applocalcfg.cfg"), InlineData($"{New}/{New}.cfg.sig")]
    public void A_cache_that_lost_its_description_asks_the_server_once_more(string file)
    {
        OpenPage();
        File.Delete(PathOf($"FirmwareUpgradeEncrypted/{file}"));
        // Forgets the states of the start, so that States begins with the click below.
        Log.Clear();
        Click(Install, 2);
        Assert.Equal("71516", States);
        // The description alone was lost, so no download may be logged as finished.
        Assert.DoesNotContain(Log, line => line.Contains("下载完成"));
    }

    [Fact]
    public void The_robot_refuses_a_package_that_does_not_match_its_description()
    {
        // The test packs the damaged module itself, since the application would refuse to do so.
        DamageModule();
        TarFile.CreateFromDirectory(Path.GetDirectoryName(CachedModule)!, PathOf("bad.tar"), includeBaseDirectory: false);
        // A package with a wrong digest and one that does not exist end alike, each with a single
        // report of status 1.
        foreach (string package in (string[])["bad.tar", "missing.tar"])
        {
            ZylFirmwareUpgradeController.Instance.SendStartFirmwarmUpgrade(PathOf(package));
            Headless.Seconds(4);
            Assert.Equal(["Event_UploadStatus 1"], Said("Event_UploadStatus"));
        }
    }

    [Fact]
    public void Carrier_data_waits_for_a_click_and_a_local_network_does_not()
    {
        // Without the cache there is something to download again, which the start would otherwise
        // find in place.
        Directory.Delete(PathOf("FirmwareUpgradeEncrypted"), recursive: true);
        Start(Wired.Whole);
        Headless.Seconds(1);
        Firmware.AssumedNetwork = Reachability.Carrier;
        Headless.Seconds(3);
        OpenPage();
        // With no network at all the click must lead to a prompt and not to a download.
        Firmware.AssumedNetwork = Reachability.None;
        Headless.Seconds(1);
        Click("PageWaitDown/Root/ButtonOK");
        AssertPrompts("firmware_upgrade_network_noconnect");
        // No click follows: the local network alone lets the download begin and finish.
        Firmware.AssumedNetwork = Reachability.Local;
        Headless.Seconds(1);
        Assert.Equal("14141516", States);
    }

    [Fact]
    public void A_missing_motor_asks_first_and_an_address_conflict_forbids()
    {
        OpenPage();
        PushFaults(0x100800B);
        Click(Install);
        AssertPrompts("setting_system_firmwareupgrade_armor_popup");
        // With this fault, confirming just closes the prompt. No transfer begins, and Install can
        // be clicked again below.
        Click(Confirm);
        PushFaults();
        // The faults are gone, but three devices are listed. This time the prompt is a real
        // question: Cancel leaves the page waiting and Confirm starts the transfer.
        Push(ZylVyrmekSystemWorkingDevices, """{"list":[788,789,790]}""");
        Click(Install);
        Click(Cancel);
        Assert.Equal(WaitInstall, Firmware.State);
        Click(Install);
        Click(Confirm);
        Assert.Equal(UpLoadtoDevice, Firmware.State);
    }

    [Fact]
    public void An_old_generation_opens_no_module_until_it_is_updated()
    {
        // A version that cannot be read must not be taken for an old or a new one, so no prompt
        // comes.
        Flash("x");
        AssertPrompts();
        Flash("00.07.0000");
        AssertPrompts("version_comparison_info1");
        Click(Confirm);
        Flash("00.05.0400");
        Click(Confirm);
        // Clicks the first visible entry of the menu, whichever it is; the prompt about the old
        // version must come in its place.
        Click(Headless.Find("ViewMenu/Scroll View/Viewport/Content").Children.First(entry => entry.Active).Name, 2);
        AssertPrompts("version_comparison_info2");
        Click(Confirm);
        OpenPage();
        Click(Install, 13);
        AssertPrompts(Success);
        // The installation has brought the versions together, and the comparison is back at 0.
        Assert.Equal(0, GlobeValue.VersionComparison);
    }

    [Fact]
    public void The_robots_request_needs_more_than_half_a_battery_and_opens_the_page()
    {
        List<string> heard = [];
        Robot.Heard += heard.Add;
        // The robot's own request needs more than 50 percent, while the Install button is already
        // free at 50. One percent more lets the waiting request through.
        Push(ZylVyrmekBatteryPowerPercent, "50");
        PushFaults(0x1008004);
        Headless.Seconds(3);
        AssertPrompts();
        Push(ZylVyrmekBatteryPowerPercent, "51");
        Headless.Seconds(2.5f);
        AssertPrompts(Request);
        // The prompt goes with the link and comes back with it, as it has not been answered yet.
        Robot.Drop();
        Headless.Seconds(2);
        AssertPrompts();
        Robot.Restore();
        Headless.Seconds(2.5f);
        Click(Cancel, 3);
        AssertPrompts();

        // After the refusal the fault has to be pushed again before the robot's request returns.
        PushFaults(0x1008004);
        Headless.Seconds(2.5f);
        Click(Confirm, 4);
        // Cuts off the key's 18 characters and the blank after them. What is left are the two
        // answers: "0 0" for Cancel and "1 0" for Confirm.
        Assert.Equal(["0 0", "1 0"], heard.Where(line => line.StartsWith("0x0000000800000009")).Select(line => line[19..]));
        Assert.Equal((true, true), (IsPageOpen, GlobeValue.IsInUpgrading));
        Headless.Seconds(6);
        AssertPrompts(Success);
        // The robot has installed its own old package again, so the downloaded release still
        // waits.
        Assert.Equal((Old, WaitInstall), (RobotVersion, Firmware.State));
        Click(Confirm, 3);
        Assert.True(Headless.Find(Badge).Shown);   // the newer release is still to be installed
    }

    [Fact]
    public void A_report_just_before_the_end_locks_nothing_and_a_result_counts_once()
    {
        OpenPage();
        // The progress of 99 comes without a transfer from the page and must not leave it in a
        // locked state.
        Report(3, 99);
        Report(4, 2);
        // A second result after the failure is ignored until ResetReceiveUpgradeResult makes room
        // for a new one; the same report then counts.
        Report(4, 1);
        Headless.Seconds(2);
        Assert.Equal(WaitInstall, Firmware.State);
        AssertPrompts("firmware_upgrade_faild_desc");
        ZylFirmwareUpgradeController.Instance.ResetReceiveUpgradeResult();
        Report(4, 1);
        Headless.Seconds(1);
        AssertPrompts(Success);
    }

    [Fact]
    public void The_wait_for_a_restart_counts_down_until_the_robot_is_back()
    {
        OpenPage();
        Robot.Drop();
        Headless.Run(3);
        // Entered directly, without an installation before it, while the robot is away.
        Firmware.ChangeState(WaitDeviceReboot);
        Headless.Seconds(2.5f);
        // The countdown starts at 300 and goes by whole seconds: after 2.5 of them two have
        // passed, which leaves 298.
        Assert.Equal(("Event_DeviceReBootProgress 298 300", false), (Said("Event_DeviceReBootProgress")[^1], CanClick(Back)));
        Robot.Restore();
        Headless.Seconds(1);
        Assert.True(CanClick(Install));
    }

    [Fact]
    public void The_gamepad_is_updated_from_the_settings()
    {
        const string Row = "FirmwareGamePadNode";
        Scene.Input.ReservesGamepad = true;
        Scene.Input.GamepadFound(0, "Pad");
        Headless.Seconds(1);
        // The gamepad that was found has brought up its own page, which would lie over the
        // settings.
        CommonEvents.CloseView(ModuleType.MT_GamePadStatus);
        Click("Top/Icons/Setting");
        Click("ViewSetting/Tabs/System");
        Assert.Equal($"Robot {Old} · downloaded {New}", Headless.Text("FirmwareVersionNode/Head/Hint"));
        // The row may lie outside the visible part of the list, so it is scrolled into view before
        // the click.
        Headless.Find(Row).GetInParents<ScrollRect>()!.Show(Headless.Find(Row));
        Headless.Run();
        List<string> toasts = [];
        // Collects the toasts: a finished gamepad update is told by a toast, a failed one by a
        // prompt.
        Toast.ToastAction = (text, _) => toasts.Add(text);

        Fail(Mishap.Gamepad);
        Click($"{Row}/Status");
        Click(Confirm, 5);
        AssertPrompts("firmware_upgrade_gamepad_faild_desc");
        // The failed try has left the old version in place; the next one needs no preparation.
        Assert.Equal("Version 01.00.0012", Headless.Text($"{Row}/Head/Hint"));
        Click(Confirm);
        Click($"{Row}/Status");
        Click(Confirm, 61);
        Assert.Equal(("Version 01.00.0020", "Up to date"), (Headless.Text($"{Row}/Head/Hint"), Headless.Text($"{Row}/newStatus")));
        Assert.Single(toasts, TextOf("firmware_upgrade_gamepad_suc"));

        toasts.Clear();
        // A paused robot never replies. Within 61 seconds the application must give up by itself,
        // with one toast that ends in -1.
        Robot.Paused = true;
        ZylFirmwareUpgradeController.Instance.SendStartGamePadFirmwareUpgrade("");
        Headless.Seconds(61);
        Assert.EndsWith("(-1)", Assert.Single(toasts));
    }

    [Fact]
    public void The_page_allocates_nothing_while_its_percent_stands()
    {
        OpenPage();
        Click(Install, 1);
        // Keeps the percentage still, so that no new text has to be made for it.
        Robot.Paused = true;
        // The test's own record of messages would allocate too and be counted.
        StopListening();
        Headless.Seconds(2.3f);   // once a second, on the whole one, the network is asked for
        long before = GC.GetAllocatedBytesForCurrentThread();
        Headless.Run(20);
        // Counts this thread alone. The difference is taken before Assert.Equal runs, so what the
        // assertion allocates stays out.
        Assert.Equal((UpLoadtoDevice, 0), (Firmware.State, GC.GetAllocatedBytesForCurrentThread() - before));
    }

    [Fact]
    public void A_key_answers_the_prompt_of_a_broken_transfer_and_then_the_page_beneath()
    {
        OpenPage();
        Click(Install, 1);
        Robot.Drop();
        Headless.Seconds(1);
        // The first Return must reach the prompt alone. If it went through to the page beneath,
        // the connection page would already be opening.
        Headless.Tap(Key.Return);
        Headless.Seconds(1);
        AssertPrompts();
        // Now the page itself hears the key, and as the link is lost it leads to the connection
        // page.
        Headless.Tap(Key.Return);
        Assert.True(IsViewOpen(ModuleType.MT_QXConnection));
    }
}
