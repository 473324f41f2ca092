/*
 * Checks what the virtual robot's host machine tells the application: its network, screen, file
 * dialog and stored secrets. Tests set the machine's answers through Robot.Machine, ask through
 * the application's own classes, and let a few frames pass where the answer comes as an event.
 */
using Wheelhouse.Bridge;

namespace App.Tests.Virtual;

public sealed class MachineTests : RobotTest
{
    [Fact]
    public void It_is_on_the_robots_network()
    {
        Headless.Seconds(1);
        string name = Keys.GetAvailableValueForKey(ZylKeys.ZylWiFiLinkSSID).Value!.StringValue;
        Assert.Equal((name, 17), (ZylNetworkManager.DefaultManager.SSID, ZylNetworkManager.DefaultManager.BSSID?.Length));
    }

    [Fact]
    public void It_answers_what_is_asked_of_it()
    {
        var native = new ZylNativeController();
        native.SetBrightness(33);
        Assert.Equal((0, 33), (native.GetNotchHeight(), native.GetBrightness()));
        Assert.Equal((true, ""), (native.GetIsMobileSupport5G(), native.GetCountryCodeFromSIM()));

        // Filled beforehand, so that an empty answer can be told from no answer at all.
        List<string> files = ["none yet"];
        native.OnOpenFiles += chosen => files = chosen;
        Robot.Machine.ChooseFiles = () => [];
        native.OpenFileDialog();
        Headless.Run(3);
        Assert.Empty(files);
        Robot.Machine.ChooseFiles = () => ["/a ü.dsp", "/b.dsp"];
        native.OpenFileDialog();
        Headless.Run(3);
        Assert.Equal(["/a ü.dsp", "/b.dsp"], files);
        // A dialog that fails counts as one where nothing was chosen: the event still comes, with
        // an empty list, and the reason goes to the log.
        Robot.Machine.ChooseFiles = () => throw new IOException("no desktop");
        native.OpenFileDialog();
        Headless.Run(3);
        Assert.Empty(files);
        Assert.Contains(Log, line => line.Contains("no desktop"));
    }

    [Fact]
    public void Its_secrets_stay_and_only_those_of_program_files_are_the_same_everywhere()
    {
        string[] Read() => [.. Enum.GetValues<ZylKeyChainIndex>().Select(ZylRoboSecurity.GetSecurityKeyByKeyChainIndex)];
        string[] first = Read();
        Assert.Equal([32, 32, 16, 16, 16, 32, 32], first.Select(secret => secret.Length));

        void Restart()
        {
            Start(Wired.BareWithRobot);
            Scene.Root.Add<ZylDeviceBridge>();
        }
        Restart();
        Assert.Equal(first, Read());
        File.Delete(PathOf("configuration.json"));
        Restart();
        // Without the configuration file, only the secrets at index 3 and 4 come out as before;
        // the rest are made anew.
        Assert.Equal([.. first[3..5]], Read().Intersect(first));
    }
}
