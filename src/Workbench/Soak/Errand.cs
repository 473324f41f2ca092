using System.Text.RegularExpressions;

namespace Wheelhouse.Workbench;

/// <summary>What a roaming user has in mind for a while. Every control may still be pressed, but chance alone seldom gets deep.</summary>
/// <param name="Seconds">How long it lasts at most.</param>
/// <param name="Wanted">Matches the paths of the controls that lead there.</param>
sealed record Errand(string Name, int Seconds, Regex Wanted)
{
    /// <summary>What leaves a page, or agrees to leave it.</summary>
    const string Exits = "(Back|Close|Quit|Exit|Leave|Later|Skip|Pause|Return|Home|WithoutAccount)[^/]*$";

    const string Agrees = "(Panel/OKButton|/OkButton)$";

    const string SignsOut = $"customButton|LogoutButton|{Agrees}";

    /// <summary>What closes the tips and guides that lie in the way of every errand.</summary>
    const string Dismisses = "(ViewTutorial|GuidePanel).*/Close$";

    public static Regex Exit { get; } = new(Exits, RegexOptions.IgnoreCase);

    /// <summary>Back to the menu. It outlasts the five minutes for which the firmware page waits for a robot that restarts.</summary>
    public static Errand Home { get; } = new("home", 420, new($"{Exits}|{Agrees}|/End$", RegexOptions.IgnoreCase));

    public static Errand Tools { get; } = Of("tools", 90, "ViewInnerTools/.*(RightBar|MenuScrollView)");

    public static Errand Quit { get; } = Of("quit", 5, Agrees);

    public static Errand[] All { get; } =
    [
        Of("anything", 90, Agrees),
        Of("drive", 60, "ButtonEnterSinglePlayer|ViewSinglePlayer"),
        Of("challenge", 90, "ButtonEnterSinglePlayer|ChallengerStartButton|/Start$|/Open$|/Enter$|/Again$|/Resume$"),
        Of("host", 150, "ButtonEnterBattle|LobbyPanel/Create/|RoomSettingPanel/.*Less|ReadyButton|Resume"),
        Of("guest", 200, "ButtonEnterBattle|LobbyPanel/(?!Create|.*(Back|Setting|Status))|ReadyButton|Resume"),
        Of("lab", 90, "ButtonEnterLAB|EntrancePanel/Modules|WebView$"),
        Of("capture", 25, "ButtonEnterSinglePlayer|TakePhotoButton|RecordButton|/Resume$") with
        {
            Then = Of("album", 40, "More/MediaLibrary|ViewMediaLibrary/(?!OverView/TopBar)"),
        },
        Of("settings", 90, "Icons/Setting|ViewSetting/"),
        Of("connection", 60, "Top/Status|ViewQXConnection"),
        Of("firmware", 50, $"FirmwareUpgradeStateInfo|ViewFirmwareUpgrade/.*ButtonOK|{Agrees}"),
        Of("calibration", 60, $"Icons/Setting|Tabs/System|ToolsNode/.*Calibrate|StartButton|{Agrees}"),
        Of("addressing", 60, $"Icons/Setting|Tabs/System|ToolsNode/.*(Motors|Armor)|ViewMotorAddress|{Agrees}"),
        Of("help", 30, "Icons/Support|ViewSupport|More/Drama|More/Tutorial"),
        Of("sign in", 60, $"{SignsOut}|LoginButton|InputField$|/Done$"),
        Of("register", 120, $"{SignsOut}|RegisterButton|InputField$|NextButton|/Done$|/Avatar1?$|SexCell|Female|SubscribeToggle|AutoLogin"),
        Tools,
        Quit,
    ];

    /// <summary>The errand that follows this one, because it needs what this one makes.</summary>
    public Errand? Then { get; private init; }

    static Errand Of(string name, int seconds, string wanted) => new(name, seconds, new($"{wanted}|{Dismisses}"));
}
