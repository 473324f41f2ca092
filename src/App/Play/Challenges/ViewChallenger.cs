using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Cockpit;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Frame.CommonEventID;
using static Wheelhouse.Play.ChallengerEventID;

namespace Wheelhouse.Play;

/// <summary>Hosts the challenges: opens the cards, starts and stops a game, and switches damage off while one runs.</summary>
public sealed class ViewChallenger : Component
{
    [At("ChallengerButtons/ChallengerStartButton")] readonly Node startButton = null!;
    [At("ChallengerButtons/ChallengerHideButton")] readonly Node hideButton = null!;
    [At("ChallengerButtons/ChallengerStopButton")] readonly Node stopButton = null!;
    [At("ReadyAnima")] readonly Node readyAnima = null!;
    [At("Games")] readonly Node games = null!;
    readonly RobotLock browsing = new();
    IControl control = null!;
    InfoPanel? infoPanel;
    ViewInfoShow? stopQuestion;
    Node? currentGame;
    bool isConnected;

    /// <summary>The rules from before the game.</summary>
    int isArmorEnable, isBloodCalcEnable;

    public static bool IsFullDisplay => UserSettings.FPVFullDisplay.Value;

    bool IsPlaying => currentGame is not null;

    public void OpenInfoPanel()
    {
        if (infoPanel is not null || IsPlaying) return;
        infoPanel = Scene.Open(nameof(InfoPanel), Node).Get<InfoPanel>()!;
        infoPanel.Node.ToBack();
        infoPanel.SlideIn(Common.GetFPVSize(IsFullDisplay, Node.Size).Y);
        ShowBrowsing();
        UpdateEffectScreen();
        EventMachine.SendEvent(StartChallengerMode);
    }

    protected override void OnCreate()
    {
        control = ControllerFactory.Current;
        this.Bus(StartGame, OnStartGameButtonClicked);
        this.Bus(EndGame, OnEndGame);
        this.Bus(PlayReadyAnima, OnReadyAnimaPlay);
        this.Bus(ReadyAnimaEnd, OnReadyAnimaEnd);
        this.Bus(Event_RobotIsConnect, OnRobotIsConnect);
    }

    protected override void OnDestroy()
    {
        if (IsPlaying) RemoveGame();
        if (IsPlaying || browsing.Held) EventMachine.SendEvent(EndChallengerMode);
        browsing.Held = false;
    }

    void OnChallengerButtonClicked()
    {
        OpenInfoPanel();
        EventMachine.SendEvent(Event_AnalyticEventWithDict, "qx_app_main_function_usage",
            new Dictionary<string, string> { ["type"] = "single_challenge_view" });
    }

    void OnHideButtonClicked()
    {
        CloseInfoPanel();
        EventMachine.SendEvent(EndChallengerMode);
    }

    void CloseInfoPanel()
    {
        infoPanel?.SlideOut();
        infoPanel = null;
        ShowBrowsing();
        CloseEffectScreen();
    }

    void ShowBrowsing()
    {
        browsing.Held = hideButton.Active = infoPanel is not null;
        startButton.Active = infoPanel is null && !IsPlaying;
    }

    /// <summary>Frosts the picture behind the cards. Without a robot it shows its usual noise.</summary>
    void UpdateEffectScreen()
    {
        if (infoPanel is not null) SetFrosted(isConnected);
    }

    static void CloseEffectScreen() => SetFrosted(false);

    static void SetFrosted(bool frosted)
    {
        var screen = EffectScreen.Instance!;
        screen.IsEffectLock = false;
        if (frosted) screen.SetStateWait();
        else screen.SetStateNormal();
        screen.IsEffectLock = frosted;
        EventMachine.SendEvent(Event_Effect_FPVFnuzzy, frosted);
    }

    void OnStartGameButtonClicked(string template)
    {
        if (IsPlaying) return;
        if (!isConnected)
        {
            SystemSinglePlayer.OfferConnection();
            return;
        }
        // These two reach the robot only with the rules that the judge has sent, so they come first
        isArmorEnable = Rules.ArmorEnable;
        isBloodCalcEnable = Rules.BloodCalcEnable;
        Rules.ArmorEnable = 0;
        Rules.BloodCalcEnable = 0;
        currentGame = Scene.Open(template, games);
        CloseInfoPanel();
        control.SendFunctionEnable(ZylQxEnableFunctionType.OffControlFunction, false);
    }

    void OnEndGame() => OnStopGameButtonClicked();

    void OnReadyAnimaPlay() => readyAnima.Active = true;

    void OnReadyAnimaEnd() => (readyAnima.Active, stopButton.Active) = (false, IsPlaying);

    /// <summary>The text whose key ends in "yes" labels the button that stays.</summary>
    void OnStopGameButtonClicked()
    {
        stopQuestion?.Withdraw();   // the link may drop while the last one is still open
        stopQuestion = Prompts.Ask("battle_play_quit_tittle", "popup_armor_info2_title", StopGameButton,
            yes: "battle_play_quit_no", no: "battle_play_quit_yes");
    }

    void StopGameButton()
    {
        if (!IsPlaying) return;
        RemoveGame();
        currentGame = null;
        readyAnima.Active = false;
        stopButton.Active = false;
        startButton.Active = true;
        EventMachine.SendEvent(EndChallengerMode);
    }

    void RemoveGame()
    {
        (Rules.ArmorEnable, Rules.BloodCalcEnable) = (isArmorEnable, isBloodCalcEnable);
        currentGame!.DestroyNow();
        control.SendFunctionEnable(ZylQxEnableFunctionType.OffControlFunction, true);
        control.SendDetectionEnable(ZylDetectionType.Off);
    }

    void OnRobotIsConnect(bool connected)
    {
        bool lost = isConnected && !connected;
        isConnected = connected;
        if (lost && IsPlaying) OnStopGameButtonClicked();
        UpdateEffectScreen();
    }
}
