/*
 * Builds the pages of the connection view for the layouts PCNew, MobileNew, Mobile and PC, and one
 * popup page for each gamepad status but the first. In wraps each layout page: it sets up sample
 * networks, opens the view from the menu and then runs the entry's own steps. Those steps are put
 * together from small helpers that act either on the screen, such as AskPassword and
 * PastFirstStep, or on the virtual robot, such as OnRouter and PlugCable. Some helpers return the
 * Headless they were given, so that clicks can be chained to them.
 */
using Engine;
using Wheelhouse.Connection;
using Wheelhouse.Frame;
using static Wheelhouse.Computer.MachineWiFi;

namespace Wheelhouse.Workbench;

/// <summary>Every page of the four connection layouts, and the popups about the robot's gamepad.</summary>
sealed class ConnectionPages : IPageList
{
    /// <summary>
    /// Typed on the pages that get as far as a joined network. NotJoined types another word, but
    /// otherwise takes the same path and the same 1.5 seconds as Joined.
    /// </summary>
    const string Password = "robots4all";

    public IEnumerable<Page> Pages =>
    [
        In("PCNew", "", _ => { }),
        In("PCNew", "Hotspot", use => use.Choose("APModeCell")),
        In("PCNew", "FiftyNetworks", use => use.Choose("APModeCell"), networks: 48) with { Walk = Walk.Once },
        In("PCNew", "Password", use => AskPassword(use, Password)),
        In("PCNew", "Joining", use => Join(use, Password, seconds: 0.4f)) with { Walk = Walk.Once },
        In("PCNew", "Joined", use => Join(use, Password, seconds: 1.5f)),
        In("PCNew", "NotJoined", use => Join(use, "guess", seconds: 1.5f)),
        In("PCNew", "Router", use => use.Choose("StationModeCell")),
        In("PCNew", "NoCable", use => use.Choose("StationModeCell", "Tabs/Wire")),
        In("PCNew", "Cable", use =>
        {
            // The cable goes in before the wired tab is opened. NoCable makes the same choices
            // without this step, which is the whole difference in how the two pages begin.
            PlugCable(use);
            use.Choose("StationModeCell", "Tabs/Wire");
            Type(use, "WifiNameInputField", "Harbour school");
            Type(use, "PassInputField", new string('x', 32));
            use.Choose("WirePanel/OkButton");
        }),
        In("PCNew", "Code", ToCode),
        In("PCNew", "CodeEnlarged", use =>
        {
            ToCode(use);
            use.Choose("WifiInfoText/QRCodeImage");
        }),

        In("MobileNew", "", _ => { }),
        In("MobileNew", "Hotspot", use => use.Choose("APModeCell")),
        In("MobileNew", "NoRouter", use => use.Choose("StationModeCell")),
        In("MobileNew", "Networks", use => use.Choose("StationModeCell", "WifiInfoText/ChangeButton")),
        In("MobileNew", "Password", use => OnRouter(use).Choose("StationModeCell")),
        In("MobileNew", "Code", use => OnRouter(use).Choose("StationModeCell", "WifiInfoText/OkButton")),

        In("Mobile", "", _ => { }),
        In("Mobile", "Hotspot1", use => use.Choose("APToggle")),
        In("Mobile", "Hotspot2", use => PastFirstStep(use, "AP")),
        In("Mobile", "NoRouter", use => use.Choose("StationToggle")),
        In("Mobile", "Router1", use => OnRouter(use).Choose("StationToggle")) with { Parts = ["StepPane"] },
        In("Mobile", "Router2", use => OnRouter(use).Choose("StationToggle", "StationPage1/NextBtn")),
        In("Mobile", "Router3", use =>
            OnRouter(use).Choose("StationToggle", "StationPage1/NextBtn", "StationPage2/ComfirmBtn", "StationPage3/Toggle")),
        In("Mobile", "Gamepad1", use => use.Choose("RCToggle")),
        In("Mobile", "Gamepad2", use => use.Choose("RCToggle", "RCPage1/NextBtn")),
        In("Mobile", "Gamepad3", use => use.Choose("RCToggle", "RCPage1/NextBtn", "RCPage2/NextBtn")),

        In("PC", "", _ => { }),
        In("PC", "Hotspot1", use => use.Choose("APToggle", "APPage1/ConfirmToggle")),
        In("PC", "Hotspot2", use => PastFirstStep(use, "AP")),
        In("PC", "Router1", use => use.Choose("StationToggle")),
        In("PC", "Router2", use => PastFirstStep(use, "Station").Choose("Harbour school", "PasswordInput/CancelBtn")),
        In("PC", "Password", use => PastFirstStep(OnRouter(use), "Station").Choose(RouterName)),
        In("PC", "Cable", use => PastFirstStep(PlugCable(use), "Station").Choose("WiredNetItem")),
        In("PC", "Router3", use => PastFirstStep(OnRouter(use), "Station").Choose(RouterName, "PasswordField/ComfirmBtn")),

        .. Enum.GetValues<GamePadStatusType>().Skip(1).Select(status => new Page($"Popup{status}", use =>
        {
            // Skip(1) has dropped the enum's lowest value, so that status gets no popup page. The
            // page name contains the status, so renaming an enum member renames its page.
            use.ToMenu();
            // No wait is needed here, because the half second after the event covers both the
            // opening view and the status. The view has to be open before the event is sent.
            use.OpenView(ModuleType.MT_GamePadStatus, seconds: 0);
            EventMachine.SendEvent(GamePadEventID.Event_UIOpenStatusType, status);
            use.Seconds(0.5f);
        })),
    ];

    /// <summary>
    /// Makes one page and sets its layout through the configuration. PCNew is left out of the name:
    /// ("PCNew", "Hotspot") becomes ConnectionHotspot, while ("Mobile", "Hotspot1") becomes
    /// ConnectionMobileHotspot1. Names must stay distinct once that prefix is gone.
    /// </summary>
    static Page In(string layout, string name, Action<Headless> reach, int networks = 6) =>
        new($"Connection{(layout == "PCNew" ? "" : layout)}{name}", use =>
        {
            // Replaced before the menu is reached, so that the connection view only ever opens on
            // the sample networks. The count is 6 unless an entry gives its own, as FiftyNetworks
            // does with 48.
            Outside.Current.WiFi = new SampleWiFi(networks);
            use.ToMenu();
            use.Choose("ViewMenu/Top/Status");
            reach(use);
        })
        { Configuration = new { ConnectionLayout = layout } };

    static void AskPassword(Headless use, string password)
    {
        use.Choose("StationModeCell", $"WirelessPanel/Viewport/Content/{RouterName}");
        use.Type(password);
    }

    /// <summary>
    /// The length of the wait picks the page: 0.4 seconds after Return it is still Joining, and
    /// after 1.5 seconds the outcome is there.
    /// </summary>
    static void Join(Headless use, string password, float seconds)
    {
        AskPassword(use, password);
        use.Tap(Key.Return);
        use.Seconds(seconds);
    }

    /// <summary>The robot's toast has come and gone, so the page stands still.</summary>
    static void ToCode(Headless use)
    {
        // Waits as long as the Joined page does, since the button that is chosen next belongs to
        // the popup that follows a successful join.
        Join(use, Password, seconds: 1.5f);
        use.Choose("ConnectPopConnectToWifi/ConnectSubPage/ComfirmBtn");
        use.Seconds(7);
    }

    static void Type(Headless use, string field, string text)
    {
        use.Click(field);
        use.Type(text);
    }

    /// <summary>
    /// The mode is the prefix of three node names: "AP" clicks APToggle, APPage1/ConfirmToggle and
    /// APPage1/NextBtn. It works just for modes whose nodes follow this pattern.
    /// </summary>
    static Headless PastFirstStep(Headless use, string mode)
    {
        use.Choose($"{mode}Toggle", $"{mode}Page1/ConfirmToggle", $"{mode}Page1/NextBtn");
        return use;
    }

    /// <summary>
    /// Puts the virtual robot on the router without touching the screen. Callers use it as the
    /// start of a chain or as an argument, so the robot has joined before the first click is made.
    /// </summary>
    static Headless OnRouter(Headless use)
    {
        Steps.Robot.Machine.WiFi.JoinVirtual(RouterName);
        use.Run(3);
        return use;
    }

    static Headless PlugCable(Headless use)
    {
        Steps.Robot.Machine.WiFi.VirtualCable = true;
        use.Seconds(1);
        return use;
    }
}
