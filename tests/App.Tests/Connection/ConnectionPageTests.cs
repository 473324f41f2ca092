/*
 * Drives the connection page through wrong passwords, cancelled joins, lost links and steps back,
 * and checks what the user then sees. A test opens the page with Begin, which can take a layout's
 * name, presses nodes by path with Choose, Click or keys, and lets simulated time pass with
 * Seconds or Run before it looks. Order matters, since a path can be pressed only once the steps
 * before it have led to its page. WiFi plays this machine's network and App.Robot the robot, so a
 * test changes them directly where the outside world would act.
 */
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Connection;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.Workbench;

namespace App.Tests.Connection;

/// <summary>What the layouts do when things go wrong or the user turns back.</summary>
public sealed class ConnectionPageTests : ConnectionPageTest
{
    bool Shown(string path) => Headless.Find(path).Shown;

    [Fact]
    public void A_wrong_password_fails_with_the_routers_label_and_the_retry_asks_again()
    {
        JoinRouter(Begin().Headless, "guess");
        // A failed join leaves the machine on the robot's hotspot, hence the link is still AP.
        Assert.Equal((true, LinkMode.AP), (Shown($"{RouterPop}/Failure"), Link));
        Assert.Equal($"The password on its label: {Password}", Headless.Text("ToastMessageObj/Pill/Text"));
        // Neither the right password nor the typed one may reach the log.
        Assert.DoesNotContain(Log, line => line.Contains(Password) || line.Contains("guess"));
        Choose($"{RouterPop}/ComfirmBtn");
        // A password of 32 characters is marked as a problem in the field itself, and the same
        // field then takes the right one.
        Enter("ConnectPopPassWordInput/PasswordInput/InputField", new('x', 32));
        Assert.True(Shown("ConnectPopPassWordInput/PasswordInput/InputField/Problem"));
        Enter("ConnectPopPassWordInput/PasswordInput/InputField", Password);
        Headless.Seconds(1.2f);
        Assert.True(Shown($"{RouterPop}/Success"));
    }

    [Fact]
    public void Escape_leaves_a_join_and_its_late_answer_is_not_taken_for_the_next_one()
    {
        Begin();
        Choose("StationModeCell", $"{Routers}/{Router}");
        Headless.Type("guess");
        Headless.Tap(Key.Return);
        // Escape comes while the join with the wrong password still waits for its answer.
        Headless.Tap(Key.Escape);
        Assert.True(Shown("SelectPage"));

        Headless.Click("StationModeCell");
        Headless.Run(3);
        // Coming back to the list must not bring up the dialog of the join that was left.
        Assert.False(Shown(RouterPop));
        Headless.Click($"{Routers}/{Router}");
        Headless.Type(Password);
        Headless.Tap(Key.Return);
        // The wrong join began shortly before this one, so its failure falls due shortly before
        // this one's success. Were it taken for the answer to this join, the dialog would show
        // neither Loading at 0.9 s nor Success at 1.2 s.
        Headless.Seconds(0.9f);
        Assert.True(Shown($"{RouterPop}/Loading"));
        Headless.Seconds(0.3f);
        Assert.True(Shown($"{RouterPop}/Success"));
    }

    [Theory]
    [InlineData("APModeCell", $"SSIDScroll/Viewport/Content/{Router}"), InlineData("StationModeCell", $"{Routers}/{Router}")]
    public void Whoever_writes_a_password_is_not_interrupted_by_a_link_that_is_back(params string[] way)
    {
        Begin();
        Choose(way);
        WriteWhileLinksAreLost(0.1f, 1, 10);
    }

    [Fact]
    public void A_code_waits_for_a_link_by_the_router()
    {
        Begin();
        WiFi.VirtualCable = true;
        Choose("StationModeCell", "Tabs/Wire");
        Enter("WifiNameInputField", "Attic");
        Enter("PassInputField", "secret");
        // A loss and return of the link that is not by the router must leave the page open and the
        // code in place.
        App.Robot.Drop();
        Headless.Seconds(1);
        App.Robot.Restore();
        Headless.Seconds(1);
        Assert.True(IsOpen && Code is not null);
        // Mode 2 is Station, the link by the router. It is the event that the code waits for, so
        // the page closes in the next frame.
        App.Robot.Push(ZylKeys.ZylWiFiLinkMode, """{"value":2}""");
        Headless.Run();
        Assert.False(IsOpen);
    }

    [Fact]
    public void An_empty_field_keeps_the_page_open_only_while_somebody_writes_in_it()
    {
        Begin();
        WiFi.VirtualCable = true;
        Choose("StationModeCell", "Tabs/Wire");
        // Both rounds push the same Station link, and only the focus differs. The click into the
        // empty password field holds the page open, then the click on the tab takes the focus away
        // and the page closes. The order is fixed, as a closed page could not be clicked again.
        foreach (var (pressed, isWritten) in (ReadOnlySpan<(string, bool)>)[("PassInputField", true), ("Tabs/Wire", false)])
        {
            Headless.Click(pressed);
            App.Robot.Push(ZylKeys.ZylWiFiLinkMode, """{"value":2}""");
            Headless.Run(2);
            Assert.Equal(isWritten, IsOpen);
        }
    }

    [Fact]
    public void A_gamepad_writes_the_password_on_keys_that_leave_the_field_in_sight()
    {
        Begin();
        Choose("StationModeCell", $"{Routers}/{Router}");
        Scene.Input.GamepadFound(0, "Pad");
        // Down, up, down, up are two presses of A, each change in a frame of its own so that it is
        // noticed. They write one letter, so one press is spent before any writing.
        foreach (bool down in (bool[])[true, false, true, false])
        {
            Scene.Input.Gamepad(0, PadButton.A, down);
            Headless.Run();
        }
        var (keys, field) = (Headless.Find("ScreenKeyboard/Card"), Headless.Find("ConnectPopPassWordInput/PasswordInput/InputField"));
        Assert.Equal("g", field.Get<InputField>()!.Value);
        // Tests the point at which the field is placed, not its whole area: the card with the keys
        // must not cover it.
        Assert.False(keys.Contains(new(field.WorldPosition.X, field.WorldPosition.Y)));
        // Done submits the field as Return does on a keyboard, so the join starts at once.
        Choose("ScreenKeyboard/Card/Panel/Done");
        Assert.True(Shown($"{RouterPop}/Loading"));
    }

    [Theory]
    [InlineData("PCNew", "ModePage/APPanel"), InlineData("PC", "APPage1"), InlineData("MobileNew", "ModePage/APPanel")]
    [InlineData("Mobile", "APPage1")]
    public void Enter_leads_on_and_the_next_page_has_a_focus_too(string layout, string next)
    {
        Begin(layout);
        Headless.Tap(Key.Return);
        Headless.Seconds(1);
        // It is not enough that something has the focus: it must also be reachable, or the next
        // Enter or arrow would lead nowhere.
        Assert.True(Shown(next) && Scene.Focus.Current is { } focused && Scene.Focus.IsReachable(focused.Node));
    }

    [Fact]
    public void A_gamepad_or_arrows_get_from_the_first_page_to_the_list_and_back()
    {
        Begin();
        Headless.Tap(Key.Down);
        Headless.Tap(Key.Down);
        Headless.Tap(Key.Return);
        Assert.True(Shown("ModePage"));
        Headless.Seconds(1);
        Headless.Tap(Key.Escape);
        // Return without an arrow before it opens the page again, so the first page must have a
        // focus when the user comes back to it.
        Headless.Tap(Key.Return);
        Assert.True(Shown("ModePage"));
        Headless.Tap(Key.Escape);
        // The first Escape leaves the mode page, the second closes the whole connection page.
        Headless.Tap(Key.Escape);
        Assert.False(IsOpen);
    }

    [Fact]
    public void An_unknown_layout_gives_the_usual_one_and_one_line()
    {
        Begin("Tablet");
        Assert.True(Shown("ViewQXConnectionPCNew"));
        // Single fails for no line as well as for two, so the unknown name is logged exactly once.
        Assert.Single(Log, line => line.Contains("Tablet"));
    }

    [Fact]
    public void The_usual_layout_leads_to_the_systems_settings_for_networks_that_it_cannot_list()
    {
        Begin();
        Choose("APModeCell", "Step2/SettingsButton");
        AssertToast("Open the Wi-Fi settings of your system");
    }

    [Fact]
    public void On_a_phone_the_hotspot_is_no_router_until_its_link_is_lost()
    {
        Begin("MobileNew");
        Choose("StationModeCell");
        // The machine is on the robot's hotspot here, and the page must not ask for a password as
        // if that were the router.
        Assert.False(Shown("WifiInfoText/PasswordInputField"));
        Choose("WifiInfoText/ChangeButton");
        ChooseInSettings(2);
        AssertToast("Open the Wi-Fi settings of your system");
        Choose("StationPanel/BackButton");
        // Joining the router takes the machine off the hotspot. The page is left before and
        // entered again after, and now offers the password field.
        WiFi.JoinVirtual(Router);
        Choose("StationModeCell");
        Assert.True(Shown("WifiInfoText/PasswordInputField"));
    }

    /// <summary>
    /// The code needs both a written password and a press outside the field. An empty password
    /// draws nothing, and the button that shows the password counts as part of the field.
    /// </summary>
    [Theory]
    [InlineData("secret", "WifiInfoText/Drawing", true), InlineData("", "WifiInfoText/Drawing", false)]
    [InlineData("secret", "WifiInfoText/OkButton", true), InlineData("secret", "WifiInfoText/PasswordInputField/ShowPasswordButton", false)]
    public void On_a_phone_the_code_is_drawn_when_a_written_password_is_left(string password, string pressed, bool drawn)
    {
        Begin("MobileNew");
        WiFi.JoinVirtual(Router);
        Choose("StationModeCell");
        Headless.Click("WifiInfoText/PasswordInputField");
        Headless.Type(password);
        // The place is taken before the press, because the code may replace the field as soon as
        // the button goes down. The release then comes at the same point, whatever lies there by
        // now.
        var place = Headless.MiddleOf(Headless.Find(pressed));
        foreach (var phase in (PointerPhase[])[PointerPhase.Down, PointerPhase.Up])
        {
            Scene.Input.Pointer(InputState.Mouse, phase, place);
            Headless.Seconds(0.1f);
        }
        // Code and field exclude each other: one of the two is shown in each case.
        Assert.Equal((drawn, !drawn), (Shown("WifiInfoText/QRCodeImage"), Shown("WifiInfoText/PasswordInputField")));
    }

    [Fact]
    public void Steps_lead_back_one_by_one_and_a_change_of_network_leads_to_the_first()
    {
        Begin("Mobile");
        WiFi.JoinVirtual(Router);
        Choose("StationToggle", "StationPage1/NextBtn", "StationPage2/ComfirmBtn", "TopBar/BackButton");
        Assert.True(Shown("StationPage2"));
        Choose("StationPage2/ComfirmBtn", "PageRight/QRCodeImage");
        App.Robot.Drop();
        // The robot's link goes first, then the machine changes its network. That closes the
        // enlarged code, drops the code itself and returns to the first step.
        WiFi.JoinVirtual(Hotspot);
        AssertToast("Wi-Fi changed");
        Assert.Equal((true, false, null), (Shown("StationPage1"), Shown("QRImagePanel"), Code));

        var page = Headless.Find("StationPages/PageRight").Get<StationPageRight>()!;
        // Each part follows its length in two digits: 02 and ab, 00 for the missing password, 01
        // and the number 7 that the codes carry, then 17 and the 17 characters that remain. A null
        // password thus counts as an empty one.
        Assert.Equal("02ab000171702:4f:21:00:00:01", page.CreateWiFiInfoWithSSIDAndPassword("ab", null));
        Choose("TopBar/BackButton");
        Assert.Equal("Connect the robot", Headless.Text("TopBar/TittleText"));
        Choose("StationToggle", "TopBar/BackButton", "RCToggle", "RCPage1/NextBtn", "TopBar/BackButton");
        Assert.False(IsOpen);
    }

    [Fact]
    public void The_desktop_layout_in_steps_takes_no_other_network_for_the_chosen_one_and_remembers_no_wired_password()
    {
        Begin("PC");
        WiFi.VirtualCable = true;
        Choose("StationToggle", "StationPage1/ConfirmToggle", "StationPage1/NextBtn", Router);
        Enter("ConnectPop/PasswordInput/InputField", "guess");
        // Another network is announced while the join with the wrong password is running. The page
        // must wait for the chosen name, so the join still ends in Failure.
        EventMachine.SendEvent(QXConnectionEvent.WiFiSSIDChange, "Next door");
        Headless.Seconds(1.2f);
        Assert.True(Shown("ConnectSubPage/Failure"));
        Headless.Tap(Key.Escape);

        Choose("WiredNetItem");
        Enter("SSIDField/InputField", "Attic");
        Enter("PasswordField/InputField", "secret");
        // The machine is still on the hotspot, so a password typed for the wired way must not be
        // stored under the hotspot's name.
        Assert.Equal((new("Attic", "secret", 7), None), (Code, Remembered(Hotspot)));
    }

    /// <summary>
    /// Up to 25 characters stay whole, and 26 become 25 and three dots. The emoji takes two chars,
    /// so the third name has 26 as well. A cut after 25 would split the emoji, so it goes entirely
    /// and 24 digits remain.
    /// </summary>
    [Theory]
    [InlineData("1234567890123456789012345", "1234567890123456789012345")]
    [InlineData("12345678901234567890123456", "1234567890123456789012345...")]
    [InlineData("123456789012345678901234😀", "123456789012345678901234...")]
    public void Long_names_are_cut(string name, string shown) => Assert.Equal(shown, WiFiSettings.Shorten(name));

    [Fact]
    public void A_list_of_one_network_is_asked_for_again_but_only_once_in_ten_seconds()
    {
        Begin();
        Choose("APModeCell");
        var list = Headless.Find("SSIDScroll").Get<WiFiList>()!;
        // The waits add up to 1, 9 and 11 seconds. The first call asks, the second comes 8 seconds
        // later and must not, and the third comes 10 seconds after the first and may again. Select
        // is lazy, so time passes only while Equal walks through the results.
        Assert.Equal([true, false, true], ((float[])[1, 8, 2]).Select(seconds =>
        {
            Headless.Seconds(seconds);
            // The list is put back to a single network each round, so that it counts as unfinished
            // whatever a search has found meanwhile.
            list.Show([new ZylWiFiSSIDInfo { Name = "Alone" }]);
            list.RefreshIfUnfinished();
            return Shown("Step2/RefreshButton/RefreshCircle");
        }));
    }

    [Theory]
    [InlineData("button")]
    [InlineData("escape")]
    [InlineData("state")]
    public void Opened_from_the_cockpit_it_stops_the_robot_until_it_closes(string by)
    {
        Begin();
        Headless.Tap(Key.Escape);
        Choose("ButtonEnterSinglePlayer");
        Headless.Seconds(3);
        var control = ControllerFactory.Current;
        // The locks and the toast's state as they are in the cockpit; closing must bring back
        // exactly these, not some fixed values.
        var before = (control.ControlLock, control.GunLock, Toast.GetCurResidentToastHide);
        int shots = 0;
        App.Robot.Body.Shot += _ => shots++;
        // W stays down to the end, so the robot's standstill comes from the page, and it must
        // drive on after closing without a new press.
        Scene.Input.Press(Key.W);
        Assert.True(Moves());

        Headless.OpenView(ModuleType.MT_QXConnection);
        Scene.Input.Press(Key.MouseLeft);
        // A tuple is evaluated from left to right: Moves lets half a second pass first, so shots
        // is read after the mouse button has been held that long.
        Assert.Equal((false, 0, true), (Moves(), shots, Toast.GetCurResidentToastHide));
        Scene.Input.Release(Key.MouseLeft);

        if (by == "button") Choose("SelectPage/CloseButton");
        else if (by == "escape") Headless.Tap(Key.Escape);
        else EventMachine.SendEvent(CommonEventID.Event_Logic_StateEnter);
        Assert.Equal((false, before), (IsOpen, (control.ControlLock, control.GunLock, Toast.GetCurResidentToastHide)));
        Assert.True(Moves());

        bool Moves()
        {
            Headless.Seconds(0.5f);
            return App.Robot.Body.Speed.Length() > 0.1f;
        }
    }
}
