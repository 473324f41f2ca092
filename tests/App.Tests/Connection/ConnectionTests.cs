/*
 * Checks what the application says on its event bus, in toasts and by sounds when the link to the
 * robot is lost, comes back or is asked about. LinkedTest starts the application linked and writes
 * down each event as a line of its name and values. Said hands out the lines of the wanted events
 * and clears the record, so a step runs as Forget, act, let frames pass, Said.
 */
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Connection;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;

namespace App.Tests.Connection;

public sealed class ConnectionTests : LinkedTest
{
    /// <summary>
    /// Said compares the first word of a line with these names, so they must be whole; events not
    /// listed here are dropped.
    /// </summary>
    static readonly string[] link =
        ["Event_RobotIsConnect", "WiFiModeChange", "WiFiSSIDChange", "Event_Analytic", "WifiPassword", "ConnectionGUID"];

    /// <summary>
    /// Joins the texts of all toasts at the root: an empty result means none, and a second toast
    /// would show up as further words.
    /// </summary>
    string Toasts() => string.Join(' ', UIViewRoot.Instance!.Node.Children.Select(view => view.Get<ToastMessage>())
        .Where(toast => toast is not null).Select(toast => toast!.Node.Get<Text>("Pill/Text").Value));

    [Fact]
    public void A_lost_link_is_told_at_once_and_one_that_returns_is_announced()
    {
        List<string> sounds = [];
        Scene.PlaySound = sounds.Add;
        Push(ZylWiFiLinkMode, "2");
        Headless.Seconds(4);   // the first link's message has gone
        sounds.Clear();
        Forget();

        Robot.Drop();
        Headless.Run();
        Assert.Equal(
            ["Event_Analytic qx_app_wifi_mode_duration False Station", "Event_RobotIsConnect False", "WiFiModeChange None"], Said(link));
        // The loss is heard as a sound and seen on the bus, but no toast comes with it.
        Assert.Equal("", Toasts());
        Robot.Restore();
        Headless.Run(2);
        Assert.Equal(
        [
            "Event_RobotIsConnect True", "Event_Analytic qx_app_wifi_mode Station", "Event_Analytic qx_app_wifi_mode_duration True Station",
            "WiFiModeChange Station", "WiFiModeChange Station",
        ], Said(link));
        Assert.Equal("Robot connected", Toasts());
        Assert.Equal(["link_lost", "link_back", "toast"], sounds);
    }

    [Fact]
    public void Pages_can_ask_for_everything_about_the_link()
    {
        string Ask(QXConnectionEvent question, object? value = null)
        {
            Forget();
            EventMachine.SendEvent(question, value);
            Headless.Run(2);
            return string.Join(", ", Said(link));
        }
        Assert.Equal("Event_RobotIsConnect True", Ask(QXConnectionEvent.GetIsConnect));
        Assert.Equal("WiFiModeChange AP", Ask(QXConnectionEvent.GetWiFiMode));
        Assert.Equal("WiFiSSIDChange Wheelhouse-4F21", Ask(QXConnectionEvent.GetWiFiSSID));
        Assert.Equal($"ConnectionGUID {ZylConnectionController.Instance.AppID}", Ask(QXConnectionEvent.GetConnectionGUID));

        Assert.Equal("WifiPassword (null)", Ask(QXConnectionEvent.GetWifiPassword, "Wheelhouse-4F21"));
        // Saving names no network: the password goes to the one the machine is on, so asking by
        // that name finds it afterwards.
        Ask(QXConnectionEvent.SaveWiFiPassword, "bead-4711");
        Assert.Equal("WifiPassword bead-4711", Ask(QXConnectionEvent.GetWifiPassword, "Wheelhouse-4F21"));
        // Without a name the answer is null, even though a password has just been stored.
        Assert.Equal("WifiPassword (null)", Ask(QXConnectionEvent.GetWifiPassword));

        List<string> answers = [];
        Ask(QXConnectionEvent.GetZylWifiLinkSSID, (Action<string>)answers.Add);
        Ask(QXConnectionEvent.GetZylWifiLinkPassword, (Action<string>)answers.Add);
        Robot.Drop();
        // Without a link the callback is not called at all, which is why three questions leave two
        // answers.
        Ask(QXConnectionEvent.GetZylWifiLinkSSID, (Action<string>)answers.Add);
        Assert.Equal(["Wheelhouse-4F21", "12345678"], answers);
        Assert.DoesNotContain(Log, line => line.Contains("bead-4711") || line.Contains("12345678"));
    }

    [Fact]
    public void The_user_hears_once_that_the_robot_rests()
    {
        Headless.Seconds(4);
        // The second true repeats a known state and the false says nothing, so one toast stands.
        // After that false, a new true is news again and is told once more.
        foreach (string resting in new[] { "true", "true", "false" }) Push(ZylVyrmekSystemIsLowPowerConsumption, resting);
        Assert.Equal("The robot rests to save its battery", Toasts());
        Headless.Seconds(4);
        Push(ZylVyrmekSystemIsLowPowerConsumption, "true");
        Assert.Equal("The robot rests to save its battery", Toasts());
    }

    [Fact]
    public void The_page_of_the_connection_outlasts_the_link_and_ends_with_the_application_state()
    {
        Headless.Click("ViewMenu/Top/Status");
        Robot.Drop();
        Headless.Run();
        Assert.True(UIViewRoot.ViewIsExist(ModuleType.MT_QXConnection));
        Headless.Tap(Key.Escape);
        Assert.False(UIViewRoot.ViewIsExist(ModuleType.MT_QXConnection));

        Headless.Click("ViewMenu/Top/Status");
        Forget();
        EventMachine.SendEvent(CommonEventID.Event_Logic_Logout);
        Assert.False(UIViewRoot.ViewIsExist(ModuleType.MT_QXConnection));
        // Logging out closes the page and gives the controls back with a single unlock.
        Assert.Equal(["Event_RobotLockControl False"], Said("Event_RobotLockControl"));
    }
}
