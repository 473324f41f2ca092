/*
 * Takes the robot from its hotspot to a router and back, and checks the link, the remembered
 * passwords and the state after a restart. The machine joins the router first, the page then shows
 * a code, the robot reads it and joins too, and the link is made there. Since real datagrams are
 * involved, WaitForPairing and Until wait for a state where a fixed time might not do. Restart
 * starts the application again on the same folder, so what was stored before it still counts.
 */
using System.Diagnostics;
using Engine;
using Newtonsoft.Json.Linq;
using Wheelhouse;
using Wheelhouse.Bridge;
using Wheelhouse.Connection;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.Virtual;
using Wheelhouse.Workbench;

namespace App.Tests.Connection;

/// <summary>To a router and back, with real datagrams on this machine.</summary>
public sealed class PairingTests : ConnectionPageTest
{
    /// <summary>
    /// The text that the shown picture must hold after JoinRouter; it is also searched for in the
    /// log, where it must not appear.
    /// </summary>
    const string CodeText = "y95JwLKsppiKhKsjtTSzLVZcQVVhaSYqhRGqNbDO2cr14P20kwCKWoVlPjAg";

    /// <summary>
    /// Leaves the application linked over the router, with the password remembered, as the starting
    /// point for tests of a later start.
    /// </summary>
    void Pair()
    {
        JoinRouter(Begin().Headless);
        Choose($"{RouterPop}/ComfirmBtn");
        WaitForPairing();
    }

    void Restart(bool ports = true)
    {
        Start(Wired.Whole);
        // Set between the start and the first frames, so that the search for the robot already
        // meets it.
        Outside.Current.OpensPorts = ports;
        Headless.Run(10);
    }

    [Fact]
    public void The_robot_follows_the_code_to_the_router_is_there_after_a_restart_and_comes_back()
    {
        JoinRouter(Begin().Headless);
        // The machine has left the hotspot and the robot has not followed yet, so there is no link
        // at all between these steps.
        Assert.Equal(("On the router’s Wi-Fi", LinkMode.None), (Headless.Text($"{RouterPop}/Text"), Link));
        Choose($"{RouterPop}/ComfirmBtn");
        Assert.Equal(PairingPicture.Encode(CodeText).Rgba, ShownCode.Current.Picture!.Rgba);
        Headless.Seconds(2);
        // Two seconds are not enough for the robot to read the code; the router must not be set
        // before it has.
        Assert.Null(RobotsWiFi.Router);
        WaitForPairing();
        Assert.Equal((false, Password, "127.0.2.2"), (IsOpen, Remembered(Router), ZylConnectionController.Instance.TargetIP));
        Assert.False(Headless.Find("ViewMenu/Top/Status/Connecting/Signal/APSignal").Active);
        Assert.DoesNotContain(Log, line => line.Contains(Password) || line.Contains(CodeText));

        Restart();
        Until(() => Link == LinkMode.Station);
        Headless.Seconds(5);
        Choose("ViewMenu/Top/Status", "StationModeCell");
        // The restarted application builds the same code from what it remembered; nobody has typed
        // the password again.
        Assert.Equal(new(Router, Password, 7), Code);
        ControllerFactory.Current.AddListener(ZylKeys.ZylWiFiLinkMode, static () => { });   // as another page would
        // The page was opened on a link that already stood. Neither that link nor the new listener
        // may be taken for a pairing that has just succeeded, which would close it.
        Headless.Seconds(6);
        Assert.Equal((true, LinkMode.Station), (IsOpen, Link));

        Choose("StationPanel/BackButton", "APModeCell", $"SSIDScroll/Viewport/Content/{Hotspot}");
        Headless.Seconds(1.5f);
        Assert.Equal((false, LinkMode.AP), (IsOpen, Link));
        Restart();
        Headless.Seconds(1);
        // The way back is remembered too: after the hotspot was chosen, the next start stays there
        // instead of looking on the router.
        Assert.Equal((LinkMode.AP, Hotspot), (Link, ZylNetworkManager.DefaultManager.SSID));
    }

    [Theory]
    [InlineData("PCNew", "StationModeCell", "WifiInfoText/ChangeButton", $"{Routers}/{Router}")]
    [InlineData("MobileNew", "StationModeCell", "WifiInfoText/ReInputButton")]
    [InlineData("Mobile", "StationToggle", "StationPage1/NextBtn")]
    public void On_the_routers_link_another_password_can_be_written_while_that_is_lost_and_back(string layout, params string[] way)
    {
        Pair();
        var values = JObject.Parse(File.ReadAllText(PathOf("configuration.json")));
        // The pairing runs in the layout that Begin gives; the tested one is written into the
        // configuration afterwards and takes effect with the restart.
        values["ConnectionLayout"] = layout;
        File.WriteAllText(PathOf("configuration.json"), $"{values}");
        Restart();
        Until(() => Link == LinkMode.Station);
        Headless.Seconds(5);
        Choose(["ViewMenu/Top/Status", .. way]);
        if (layout == "Mobile") WriteWhileLinksAreLost(0.1f);   // there the last code still shows, which the robot soon reads
        else WriteWhileLinksAreLost(0.1f, 1, 10);
    }

    [Fact]
    public void The_code_stands_on_its_head_and_another_reader_finds_its_text()
    {
        const int scale = 6;
        var code = PairingPicture.Encode(CodeText);
        // Looks for one of the 7 by 7 corner squares of a QR code. The larger of the distances
        // from the centre by row and by column gives the ring: ring 2 is light, the others dark.
        // For i = 8, row 1 and column 1 give ring 2, so light; i = 24 is the centre, ring 0, so
        // dark. Only the red byte of a pixel is read.
        bool HasBigSquare(int left, int top) => Enumerable.Range(0, 49).All(i =>
            code.Rgba[((top + i / 7) * code.Width + left + i % 7) * 4] == 0 == (Math.Max(Math.Abs(i / 7 - 3), Math.Abs(i % 7 - 3)) != 2));
        // The picture has a margin of 4 pixels, one pixel to a module, so the far squares begin 4
        // + 7 before its end.
        int near = 4, far = code.Width - 4 - 7, size = code.Width * scale;
        // A QR code usually lacks the square at the bottom right. Here the top right lacks it, so
        // the rows run from bottom to top.
        Assert.Equal([true, false, true, true],
            [HasBigSquare(near, near), HasBigSquare(far, near), HasBigSquare(near, far), HasBigSquare(far, far)]);

        // Enlarges each pixel to 6 by 6: i / 4 is the pixel, i % 4 its channel, and dividing row
        // and column by the scale finds the source. Row 13, for example, comes from row 2.
        byte[] large = [.. Enumerable.Range(0, size * size * 4)
            .Select(i => code.Rgba[(i / 4 / size / scale * code.Width + i / 4 % size / scale) * 4 + i % 4])];
        File.WriteAllBytes(PathOf("code.png"), new Bitmap(size, size, large).ToPng());
        // Needs the program zbarimg on the machine that runs the tests.
        using var reader = Process.Start(new ProcessStartInfo("zbarimg", ["-q", "--raw", "--nodbus", PathOf("code.png")])
        {
            RedirectStandardOutput = true,
        })!;
        Assert.Equal(CodeText, reader.StandardOutput.ReadToEnd().Trim());
    }

    /// <summary>
    /// Two ways to miss the robot: ports that cannot be opened, or open ports but no stored key of
    /// the robot that was paired.
    /// </summary>
    [Theory]
    [InlineData(false, "")]
    [InlineData(true, "QX_CONNECTED_DEVICE_ID_KEY")]
    public void A_start_that_cannot_find_the_robot_on_the_router_ends_on_the_hotspot(bool ports, string forgotten)
    {
        Pair();
        ZylPlayerPrefs.DeleteKey(forgotten);
        Restart(ports);
        Headless.Seconds(6);
        Assert.Equal((LinkMode.AP, Hotspot), (Link, ZylNetworkManager.DefaultManager.SSID));
    }

    [Fact]
    public void With_a_cable_the_typed_network_goes_into_the_code_and_nothing_is_remembered()
    {
        Begin();
        WiFi.VirtualCable = true;
        // Refused by the page itself: no name, a name of 32 characters that takes 64 bytes in
        // UTF-8, and a password of 32 characters.
        Choose("StationModeCell", "Tabs/Wire");
        (string Name, string Password, string Field)[] refused =
        [
            ("", Password, "WifiNameInputField"), (new('ü', 32), Password, "WifiNameInputField"), (Router, new('x', 32), "PassInputField"),
        ];
        foreach (var (name, password, field) in refused)
        {
            ShowCode(name, password);
            Assert.Equal((null, true), (Code, Headless.Find($"{field}/Problem").Shown));
            // The password stays in its field, so the user need not write it again after a mistake
            // in the name.
            Assert.Equal(password, Headless.Find("PassInputField").Get<InputField>()!.Value);
        }
        (string Name, string Password, string Said)[] hopeless =
            [("Router", new('x', 31), "Robot: no Wi-Fi is called “Router”"), (Router, "", $"Robot: wrong password for “{Router}”")];
        foreach (var (name, password, said) in hopeless)
        {
            ShowCode(name, password);
            Assert.Equal(new(name, password, 7), Code);
            AssertToast(said);
            Assert.Equal((true, LinkMode.AP), (IsOpen, Link));
            // Brings the fields back for the next round.
            Choose("WifiInfoText/ChangeButton");
        }

        ShowCode(Router, Password);
        WaitForPairing();
        // By cable the machine is on no Wi-Fi, so it has not tried the password itself, and none
        // is stored for either network.
        Assert.Equal((false, null, None, None), (IsOpen, WiFi.Current, Remembered(Router), Remembered(Hotspot)));
        WiFi.VirtualCable = false;
        Headless.Run(2);
        Assert.Equal(LinkMode.None, Link);

        void ShowCode(string name, string password)
        {
            Enter("WifiNameInputField", name);
            Enter("PassInputField", password);
        }
    }

    /// <summary>
    /// The ways are several node paths in one string, split at the spaces. PC lists the networks in
    /// the page, while the others send the user to the system's settings.
    /// </summary>
    [Theory]
    [InlineData("MobileNew", "StationModeCell WifiInfoText/ChangeButton", "WifiInfoText/PasswordInputField", "APModeCell GoConnectButton")]
    [InlineData("Mobile", "StationToggle StationPage1/NextBtn", "StationPage2/PasswordInputField",
        "APToggle APPage1/ConfirmToggle APPage1/NextBtn APPage2/InfoBtn")]
    [InlineData("PC", "StationToggle StationPage1/ConfirmToggle StationPage1/NextBtn", "ConnectPop/PasswordInput/InputField",
        "APToggle APPage1/ConfirmToggle APPage1/NextBtn")]
    public void The_other_layouts_pair_over_the_router_and_return_to_the_hotspot(string layout, string toRouter, string field, string back)
    {
        Begin(layout);
        bool listsNetworks = layout == "PC";
        Choose(toRouter.Split(' '));
        if (listsNetworks)
        {
            Choose(Router);
        }
        else
        {
            ChooseInSettings(1);
            Assert.Equal($"The password on its label: {Password}", Headless.Text("ToastMessageObj/Pill/Text"));
        }
        // The change of network has led this layout back to its first step, so Next is pressed
        // once more.
        if (layout == "Mobile") Choose("StationPage1/NextBtn");
        Assert.Null(Code);
        Enter(field, Password);
        if (listsNetworks) Confirm();
        if (listsNetworks) Assert.Equal(None, Remembered(Router));   // no robot has linked by it yet
        WaitForPairing();
        if (listsNetworks) Choose("StationPage3/CompleteBtn");
        Assert.Equal((false, Password), (IsOpen, Remembered(Router)));

        Choose(["ViewMenu/Top/Status", .. back.Split(' ')]);
        if (listsNetworks) Choose(Hotspot);
        else ChooseInSettings(0);
        if (listsNetworks) Confirm();
        Headless.Seconds(1);
        Assert.Equal((false, LinkMode.AP), (IsOpen, Link));

        void Confirm()
        {
            // The join needs this time before its page with the button to confirm is there.
            Headless.Seconds(1.2f);
            Choose("ConnectPop/ConnectSubPage/ComfirmBtn");
        }
    }

    [Fact]
    public void Two_applications_side_by_side_each_pair_with_their_own_robot()
    {
        TestApp[] apps = [Begin(), Begin(app: Testbed.Add(), id: 8)];
        // Both join before either confirms, so the two pairings overlap and each robot could pick
        // up the other's traffic.
        foreach (var app in apps) JoinRouter(app.Headless);
        foreach (var app in apps) app.Headless.Choose($"{RouterPop}/ComfirmBtn");
        Headless.Seconds(3);
        Until(() => apps.All(app => app.Robot.Get<WiFiModule>() is { Router: not null, IsPairing: false }));
        Headless.Seconds(1);
        Assert.Equal([("127.0.2.2", LinkMode.Station, false), ("127.0.2.3", LinkMode.Station, false)], apps.Select(app =>
        {
            // The static instances belong to the application entered last, so this must come
            // before they are read.
            app.Enter();
            return (ZylConnectionController.Instance.TargetIP, Link, IsOpen);
        }));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Pairing_from_the_cockpit_gives_the_controls_back_and_without_a_port_the_robot_says_so(bool ports)
    {
        Begin();
        Headless.Tap(Key.Escape);
        Choose("ButtonEnterSinglePlayer");
        Headless.Seconds(3);
        Outside.Current.OpensPorts = ports;
        Headless.OpenView(ModuleType.MT_QXConnection);
        JoinRouter(Headless);
        Choose($"{RouterPop}/ComfirmBtn");
        if (ports) WaitForPairing();
        else AssertToast("Robot: no free port");
        // Only a finished pairing closes the page. Without a port it stays open and keeps the
        // controls locked, so W must not move the robot below.
        Assert.Equal(!ports, IsOpen);
        var start = App.Robot.Body.Node.WorldPosition;
        Scene.Input.Press(Key.W);
        Headless.Seconds(1);
        Assert.Equal(ports, (App.Robot.Body.Node.WorldPosition - start).Length() > 0.2f);
    }
}
