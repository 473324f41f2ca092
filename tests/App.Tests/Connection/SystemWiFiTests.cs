/*
 * Runs NmcliWiFi against a shell script that plays nmcli, and checks what the router page lists,
 * joins and reports. Test and script talk through files in the test's folder: "calls" records each
 * run, "current" holds the address of the joined network, and "cable" the state of the wire.
 * BeginOnRouterPage must come first, since it writes these files and opens the page. After that, a
 * test changes a file and lets seconds pass until the app has looked at the system again.
 */
using System.Runtime.Versioning;
using Engine;
using Wheelhouse;
using Wheelhouse.Bridge;
using Wheelhouse.Connection;
using Wheelhouse.Control;

namespace App.Tests.Connection;

/// <summary>The system's Wi-Fi, with a script in place of nmcli.</summary>
[UnsupportedOSPlatform("windows")]
public sealed class SystemWiFiTests : ConnectionPageTest
{
    /// <summary>Notes its arguments and input in "calls"; "current" holds the address of the network that it is on.</summary>
    const string Script = """
        #!/bin/sh
        cd "$(dirname "$0")"
        echo "$LC_ALL $*" >> calls
        row() {
          [ "$(cat current)" = "02:00:00:00:00:$1" ] && use='*' || use=' '
          printf '%s:02\\:00\\:00\\:00\\:00\\:%s:%s:%s\n' "$use" "$@"
        }
        case "$*" in
          *"wifi list"*)
            row 01 WPA2 'a\:b\\c|d'; row 02 WPA2 --help; row 03 WPA2 '<color=red>x'; row 04 '' Open; row 05 WPA2 Home
            row 06 WPA2 ''; row 07 WPA2 Home; row 08 WPA2 Slow;;
          *"connection show") printf 'Home:802-11-wireless\nSlow:802-3-ethernet\n';;
          *"TYPE,STATE device") printf 'wifi:connected\nethernet:%s\n' "$(cat cable)";;
          *"connect 02:00:00:00:00:08") exec sleep 60;;
          *connect*) read -r password; echo "input $password" >> calls; echo "$7" > current;;
        esac
        """;

    /// <summary>
    /// Blanks around "connect" keep "connection show" out. Reading throws if no run has been noted
    /// since the file was last deleted.
    /// </summary>
    string[] Joins => [.. File.ReadAllLines(PathOf("calls")).Where(call => call.Contains(" connect ") || call.StartsWith("input"))];

    IEnumerable<Node> Rows => Headless.Find(Routers).Children.ToArray().Where(row => row.Active);

    /// <summary>A script that still runs would write into the folder while that is deleted.</summary>
    public override void Dispose()
    {
        Scene.WaitForWork();
        base.Dispose();
    }

    void BeginOnRouterPage(string program = "nmcli")
    {
        // The script finds its files beside itself, and takes the address to join from its seventh
        // argument: --ask, --wait, 30, device, wifi, connect, address. Another order of arguments
        // would put the wrong word into "current".
        File.WriteAllText(PathOf("script"), Script);
        // A file that this process has written can't be run while a test beside this one is starting a program
        System.Diagnostics.Process.Start("install", [PathOf("script"), PathOf("nmcli")]).WaitForExit();
        // Address 07 is the second of two networks named Home, so the system counts as being on
        // Home from the start.
        File.WriteAllText(PathOf("current"), "02:00:00:00:00:07");
        File.WriteAllText(PathOf("cable"), "unavailable");
        Begin(system: new NmcliWiFi(PathOf(program)));
        Choose("StationModeCell");
    }

    void Join(string name, string password)
    {
        // Single needs the name to be listed once, which holds for Home only because its two
        // addresses are merged into one row.
        Rows.Single(row => row.Get<Text>("name").Value == name).Get<Button>()!.Press();
        Headless.Type(password);
        Scene.Input.Press(Key.Return);
        Scene.Input.Release(Key.Return);
    }

    [Fact]
    public void Odd_names_are_listed_as_they_are_and_joined_with_the_password_on_the_input_alone()
    {
        BeginOnRouterPage();
        List<ZylWiFiSSIDInfo> listed = [];
        WiFiSettings.Machine.OnWLANWiFiListUpdated += networks => listed = networks;
        Choose("WirelessOrWire/RefreshButton");
        // Home comes first of the system's networks because it is joined; the others keep the
        // script's order, and the one without a name is dropped.
        Assert.Equal([Hotspot, Router, "Home", @"a:b\c|d", "--help", "<color=red>x", "Open", "Slow"], listed.Select(one => one.Name));
        // Home has a saved wireless profile and Open has no security. Slow has a saved profile
        // too, but of type ethernet, so it does not count.
        Assert.Equal(["Home", "Open", Hotspot], listed.Where(one => one.HasPassword).Select(one => one.Name).Order(StringComparer.Ordinal));
        Assert.Equal((Hotspot, Hotspot), (listed.Single(one => one.Connected).Name, Rows.First().Name));

        (string Name, int Address)[] networks = [("Home", 0), (@"a:b\c|d", 1), ("--help", 2), ("<color=red>x", 3)];
        // The number is the last digit of the address expected in the call; 0 marks the network
        // for which no call is expected.
        foreach (var (name, address) in networks)
        {
            // Starting a new record makes Joins hold this round's calls alone.
            File.Delete(PathOf("calls"));
            Join(name, "pä|ss word");
            Headless.Seconds(0.2f);
            Choose($"{RouterPop}/ComfirmBtn");
            Assert.Equal((name, new(name, "pä|ss word", 7)), (ZylNetworkManager.DefaultManager.SSID, Code));
            // The system is on the first already
            string call = $"C.UTF-8 --ask --wait 30 device wifi connect 02:00:00:00:00:0{address}";
            Assert.Equal(address == 0 ? [] : [call, "input pä|ss word"], Joins);
            if (address < 3) Choose("WifiInfoText/ChangeButton");
        }
        WaitForPairing();

        // A change made outside the app is followed, and ends the link. Once a virtual network is
        // joined, the system's move to Home no longer matters.
        File.WriteAllText(PathOf("current"), "02:00:00:00:00:04");
        Headless.Seconds(3);
        Assert.Equal(("Open", LinkMode.None), (ZylNetworkManager.DefaultManager.SSID, Link));
        WiFi.JoinVirtual(Hotspot);
        File.WriteAllText(PathOf("current"), "02:00:00:00:00:05");
        Headless.Seconds(3);
        Assert.Equal((Hotspot, LinkMode.AP), (ZylNetworkManager.DefaultManager.SSID, Link));
    }

    [Fact]
    public void The_cable_is_that_of_the_system()
    {
        BeginOnRouterPage();
        Choose("Tabs/Wire");
        Assert.Equal("No cable", Headless.Text("WireConnectStatus/name"));
        File.WriteAllText(PathOf("cable"), "connected");
        Headless.Seconds(2.5f);
        Assert.Equal("Cable connected", Headless.Text("WireConnectStatus/name"));
    }

    [Fact]
    public void A_join_that_hangs_fails_in_the_end_while_frames_go_on()
    {
        BeginOnRouterPage();
        // The script sleeps for 60 seconds on this network, so only the timeout can end the join
        // within the test.
        Outside.Current.WiFi = new NmcliWiFi(PathOf("nmcli")) { Timeout = TimeSpan.FromSeconds(1.5) };
        Join("Slow", Password);
        for (int frame = 0; frame < 5; frame++) Scene.Step();   // unlike the driver, these wait for nothing
        Assert.True(Headless.Find($"{RouterPop}/Loading").Shown);
        Headless.Run(5);
        Assert.Equal((true, LinkMode.AP), (Headless.Find($"{RouterPop}/Failure").Shown, Link));
    }

    [Fact]
    public void Without_the_program_the_virtual_networks_remain_and_one_line_says_why()
    {
        BeginOnRouterPage("missing");
        Headless.Seconds(3);
        Assert.Equal([Hotspot, Router], Rows.Select(row => row.Name));
        // The missing program is logged once, not again at every look during the three seconds.
        Assert.Single(Log, line => line.Contains("nmcli"));
    }
}
