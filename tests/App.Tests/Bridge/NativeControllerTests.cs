/*
 * Checks the controller for the machine that the application runs on: questions answered at once,
 * commands sent out, and events that come in. Incoming events arrive on the library's thread and
 * reach the listeners only when the main loop runs, so the tests first let the library finish and
 * then run the loop.
 */
using System.Text;
using Wheelhouse.Bridge;

namespace App.Tests.Bridge;

public sealed class NativeControllerTests : BridgeTest
{
    readonly ZylNativeController machine;
    readonly List<string> heard = [];

    public NativeControllerTests()
    {
        Root.Add<ZylDeviceBridge>();
        machine = Root.Add<ZylControllerManager>().GetNativeController();
        // The start leaves calls and log lines behind, which would spoil the exact comparisons and
        // counts in the tests.
        Library.Sent();
        Log.Clear();
    }

    static ZylBridgeEvent Event(ZylNativeFunctionKeys function) => new(ZylBridgeEventType.NativeFunctions, (uint)function);

    [Fact]
    public void What_the_machine_can_do_is_read_and_told()
    {
        // Only "1" counts as a yes; an unknown word or an empty answer is a no, not an error.
        foreach (var (answer, supported) in new[] { ("1", true), ("0", false), ("maybe", false), ("", false) })
        {
            Library.Known[Event(ZylNativeFunctionKeys.IsSurports5G).GetCode()] = Encoding.UTF8.GetBytes(answer);
            Assert.Equal(supported, machine.GetIsMobileSupport5G());
        }
        machine.SetBrightness(70);
        machine.OpenSettingsView();
        // The record shows the function in hexadecimal, so 15 is number 21 and A is number 10.
        // After it come the payload and, behind the #, the tag.
        Assert.Equal(["NativeFunctions 15 70#0", "NativeFunctions A #0"], Library.Sent());
    }

    [Fact]
    public void What_happens_to_the_machine_is_heard_on_the_main_thread()
    {
        ExpectErrors("Windows WiFi List Error");
        machine.AppDidEnterBackground += () => heard.Add("background");
        machine.AppDidEnterForeground += () => heard.Add("foreground");
        machine.OnWLANWiFiSelectedCallback += result => heard.Add($"joined {result}");
        machine.OnWLANWiFiListUpdated += list => heard.AddRange(list.Select(one => $"{one.Name} {one.HasPassword} {one.Connected}"));
        // The status is a four-byte number with the lowest byte first. Of the five values only two
        // are heard, one for each direction.
        for (byte status = 0; status < 5; status++) Library.Tell(Event(ZylNativeFunctionKeys.APPStatus), [status, 0, 0, 0]);
        Library.Tell(Event(ZylNativeFunctionKeys.WLANWiFiSelection), "-2");
        // This text and the first three lists add nothing to what is heard. The whole sequence
        // leaves three errors in the log, and the events after a bad one still come through.
        Library.Tell(Event(ZylNativeFunctionKeys.WLANWiFiSelection), "none");
        Library.Tell(Event(ZylNativeFunctionKeys.RefreshWiFiList), "");
        Library.Tell(Event(ZylNativeFunctionKeys.RefreshWiFiList), "{");
        Library.Tell(Event(ZylNativeFunctionKeys.RefreshWiFiList), """{"list":[null]}""");
        // Members that are missing get their defaults: the second network has an empty name and no
        // password, hence the leading space in " False True".
        Library.Tell(Event(ZylNativeFunctionKeys.RefreshWiFiList), """{"list":[{"Name":"Home","HasPassword":true},{"Connected":true}]}""");
        Library.Settle();
        // The library has told everything by now, yet nothing may be heard before the main loop
        // runs.
        Assert.Empty(heard);
        Headless.Run();
        Assert.Equal(["background", "foreground", "joined -2", "Home True False", " False True"], heard);
        Assert.Equal(3, Log.Count(line => line.StartsWith("Error")));
    }

    [Fact]
    public void Chosen_files_come_together()
    {
        machine.OnOpenFiles += files => heard.Add(string.Join('|', files));
        machine.OpenFileDialog();
        // Each path comes in an event of its own, and an empty one ends the selection.
        foreach (string path in new[] { "a.dsp", "b ü.dsp", "" }) Library.Tell(Event(ZylNativeFunctionKeys.OpenFileDialog), path);
        Arrive();
        // A second dialog that ends at once gives an empty text, so the files of the first aren't
        // carried over.
        machine.OpenFileDialog();
        Library.Tell(Event(ZylNativeFunctionKeys.OpenFileDialog), "");
        Arrive();
        Assert.Equal(["a.dsp|b ü.dsp", ""], heard);
    }
}
