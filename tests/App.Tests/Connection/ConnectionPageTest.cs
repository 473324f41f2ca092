using System.Net;
using System.Net.Sockets;
using App.Tests.Frame;
using Engine;
using Newtonsoft.Json;
using Wheelhouse;
using Wheelhouse.Bridge;
using Wheelhouse.Computer;
using Wheelhouse.Connection;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.Virtual;
using Wheelhouse.Workbench;

namespace App.Tests.Connection;

/// <summary>The whole application with UDP ports of its own, and the ways through its connection page.</summary>
public abstract class ConnectionPageTest : FrameTest
{
    protected const string Hotspot = "Wheelhouse-4F21", Router = "Wheelhouse Router", Password = "robots4all", None = "(null)";
    protected const string RouterPop = "ConnectPopConnectToWifi/ConnectSubPage", Routers = "WirelessPanel/Viewport/Content";

    /// <summary>They keep two port numbers from other tests.</summary>
    readonly UdpClient broadcasts = new(new IPEndPoint(IPAddress.Loopback, 0)), answers = new(new IPEndPoint(IPAddress.Loopback, 0));

    protected MachineWiFi WiFi => App.Robot.Machine.WiFi;
    protected WiFiModule RobotsWiFi => App.Robot.Get<WiFiModule>();
    protected static bool IsOpen => IsViewOpen(ModuleType.MT_QXConnection);

    /// <summary>The mode of the link; none while it is down.</summary>
    protected static LinkMode Link => ControllerFactory.Current.IsConnect ? ControllerFactory.Current.GetLinkMode() : LinkMode.None;

    /// <summary>What a robot reads of the code on the screen.</summary>
    protected static PairingRequest? Code => ShownCode.Current.Picture is { } picture ? PairingRequest.Read(picture) : null;

    protected ConnectionPageTest() => broadcasts.Client.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.ReuseAddress, true);

    public override void Dispose()
    {
        broadcasts.Dispose();
        answers.Dispose();
        base.Dispose();
    }

    protected static string Remembered(string network) => ZylConnectionController.Instance.GetWiFiPassword(network);

    /// <summary>From an empty folder to the open connection page.</summary>
    protected TestApp Begin(string layout = "PCNew", TestApp? app = null, ulong id = 7, ISystemWiFi? system = null)
    {
        (app ??= App).Start(Wired.Bare);
        File.WriteAllText(Path.Combine(app.Folder, "configuration.json"), JsonConvert.SerializeObject(
            new { ConnectionLayout = layout, BroadcastPort = Port(broadcasts), AnswerPort = Port(answers) }));
        ZylPlayerPrefs.SetString("QX_CONNECTION_APP_ID_KEY", $"{id}");
        app.Start();
        Outside.Current.OpensPorts = true;
        Outside.Current.WiFi = system;
        app.Headless.Seconds(4);
        app.Headless.Choose("ViewMenu/Top/Status");
        return app;

        static int Port(UdpClient client) => ((IPEndPoint)client.Client.LocalEndPoint!).Port;
    }

    protected void Choose(params string[] paths) => Headless.Choose(paths);

    /// <summary>Replaces the text of a field, and presses Enter.</summary>
    protected void Enter(string field, string text)
    {
        Headless.Click(field);
        Headless.Tap(Key.LeftControl, Key.A);
        Headless.Tap(Key.Delete);
        Headless.Type(text);
        Headless.Tap(Key.Return);
    }

    /// <summary>In the usual layout, from its first page to the answer of the join.</summary>
    protected static void JoinRouter(Headless use, string password = Password)
    {
        use.Choose("StationModeCell", $"{Routers}/{Router}");
        use.Type(password);
        use.Tap(Key.Return);
        use.Seconds(1.2f);
    }

    /// <summary>In the list that the Wi-Fi settings begin with: the hotspot (0), the router (1) or another network (2).</summary>
    protected void ChooseInSettings(int network) => Choose($"MultiSelect/List/Content/Cell{network}", Confirm);

    /// <summary>Datagrams take real time: the longer this waits, the more of it each frame gets.</summary>
    protected void Until(Func<bool> done)
    {
        for (int frame = 0; !done(); frame++)
        {
            Assert.True(frame < 300, string.Join('\n', Log.TakeLast(20)));
            SpinWait.SpinUntil(static () => false, frame * frame / 400);
            Headless.Run();
        }
    }

    protected void WaitForPairing()
    {
        Headless.Seconds(3);
        Until(() => Link == LinkMode.Station && !RobotsWiFi.IsPairing);
    }

    /// <summary>Begins a password in the field that shows, which links that are lost and back must leave as it is.</summary>
    protected void WriteWhileLinksAreLost(params ReadOnlySpan<float> forSeconds)
    {
        var field = Scene.All<WiFiField>().Single();
        field.Focus();
        Headless.Type("begun");
        string written = field.Value;
        foreach (float seconds in forSeconds)
        {
            App.Robot.Drop();
            Headless.Seconds(seconds);
            App.Robot.Restore();
            Headless.Seconds(0.5f);
            Assert.Equal((true, true, written), (ControllerFactory.Current.IsConnect, field.Node.Shown, field.Value));
        }
    }

    protected void AssertToast(string text)
    {
        Headless.Seconds(11);
        Assert.Contains(Log, line => line.Contains($"ToastMessage----->:{text}"));
    }
}
