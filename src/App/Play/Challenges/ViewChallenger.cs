/*
 * Leads the user from the start button to the cards, into a game and back. Events drive it:
 * StartGame opens a game from a template, PlayReadyAnima and ReadyAnimaEnd show and hide the
 * countdown, and EndGame removes the game. The fields infoPanel and currentGame hold the whole
 * state, and the buttons are set from them. StartChallengerMode goes out when the cards open, and
 * EndChallengerMode when they are hidden, the game is removed or the view is destroyed, so the
 * mode spans both cards and game.
 */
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
    Node? currentGame;
    bool isConnected;

    /// <summary>The rules from before the game.</summary>
    bool isArmorEnable, isBloodCalcEnable;

    public static bool IsFullDisplay => UserSettings.FPVFullDisplay.Value;

    /// <summary>
    /// Stays true on the result page, until StopGameButton clears the game.
    /// </summary>
    bool IsPlaying => currentGame is not null;

    /// <summary>Whether a game is under way; false also while its result is shown, when there is nothing left to stop.</summary>
    bool IsUnderWay => currentGame?.Get<Judge>("Judge").Current is not (null or Judge.State.End);

    public void OpenInfoPanel()
    {
        if (infoPanel is not null || IsPlaying) return;
        infoPanel = Scene.Open(nameof(InfoPanel), Node).Get<InfoPanel>()!;
        infoPanel.Node.ToBack();
        // The panel starts one picture height below its place, so a height of 600 moves it from y
        // -600 to 0.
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
        this.RobotLink(OnRobotIsConnect);
        startButton.Get<States>()!.Set("unavailable", ControllerFactory.IsSimulated);
    }

    protected override void OnDestroy()
    {
        if (IsPlaying) RemoveGame();
        // RemoveGame leaves currentGame set, so IsPlaying still tells here that a game was
        // running. With neither a game nor open cards, no mode has begun and nothing is sent.
        if (IsPlaying || browsing.Held) EventMachine.SendEvent(EndChallengerMode);
        browsing.Held = false;
    }

    void OnChallengerButtonClicked()
    {
        if (SimulatorLimits.Refuses(control)) return;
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
        // Cleared at once, although the panel lives on for half a second to slide out.
        // ShowBrowsing reads this field, so it has to be null by then.
        infoPanel = null;
        ShowBrowsing();
        CloseEffectScreen();
    }

    /// <summary>
    /// Derives lock and buttons from infoPanel and currentGame, so callers change those fields
    /// first.
    /// </summary>
    void ShowBrowsing()
    {
        browsing.Held = hideButton.Active = infoPanel is not null;
        startButton.Active = infoPanel is null && !IsPlaying;
    }

    /// <summary>Frosts the picture behind the cards. Without a robot it shows its usual noise.</summary>
    void UpdateEffectScreen()
    {
        // Runs when the cards open and at each connection report, so the frost comes and goes with
        // the robot while the cards are up.
        if (infoPanel is not null) SetFrosted(isConnected);
    }

    static void CloseEffectScreen() => SetFrosted(false);

    static void SetFrosted(bool frosted)
    {
        var screen = EffectScreen.Instance!;
        // Unlocked for the change of state, then locked again only if the picture is to stay
        // frosted.
        screen.IsEffectLock = false;
        if (frosted) screen.SetStateWait();
        else screen.SetStateNormal();
        screen.IsEffectLock = frosted;
        EventMachine.SendEvent(Event_Effect_FPVFnuzzy, frosted);
    }

    void OnStartGameButtonClicked(string template)
    {
        // A second start would save the rules already switched off as the ones to restore.
        if (IsPlaying) return;
        if (!isConnected)
        {
            RobotPrompts.OfferConnection();
            return;
        }
        // These two reach the robot only with the rules that the judge has sent, so they come first
        isArmorEnable = GameRules.Alone.ArmorEnable.Value;
        isBloodCalcEnable = GameRules.Alone.BloodCalcEnable.Value;
        // RemoveGame puts the saved values back: armor that was on is saved as true, false during
        // the game, and true again afterwards.
        GameRules.Alone.ArmorEnable.Value = false;
        GameRules.Alone.BloodCalcEnable.Value = false;
        currentGame = Scene.Open(template, games);
        // Comes after currentGame is set; otherwise ShowBrowsing would bring the start button back
        // during the game.
        CloseInfoPanel();
        control.SendFunctionEnable(ZylQxEnableFunctionType.OffControlFunction, false);
    }

    /// <summary>The game is over and its player leaves the result.</summary>
    void OnEndGame() => StopGameButton();

    void OnReadyAnimaPlay() => readyAnima.Active = true;

    void OnReadyAnimaEnd()
    {
        readyAnima.Active = false;
        // The stop button appears only after the countdown, and only if the game is still there.
        stopButton.Active = IsPlaying;
    }

    /// <summary>
    /// Nothing but the end of the game or of this view withdraws this prompt, as its own condition
    /// is never met.
    /// </summary>
    void OnStopGameButtonClicked() => AskToStop("popup_armor_info2_title", passes: static () => false);

    /// <summary>The texts' names mislead: the one that ends in "yes" is what the button that stays says.</summary>
    void AskToStop(string title, Func<bool> passes) => Prompts.Ask("battle_play_quit_tittle", title, StopGameButton,
        yes: "battle_play_quit_no", no: "battle_play_quit_yes", until: () => Destroyed || !IsUnderWay || passes())?.BeginOnCancel();

    void StopGameButton()
    {
        // Both the prompt and EndGame lead here, so a call that comes after the game is gone does
        // nothing.
        if (!IsPlaying) return;
        RemoveGame();
        // Only now, since RemoveGame still needs the node to destroy it.
        currentGame = null;
        readyAnima.Active = false;
        stopButton.Active = false;
        startButton.Active = true;
        EventMachine.SendEvent(EndChallengerMode);
    }

    void RemoveGame()
    {
        GameRules.Alone.ArmorEnable.Value = isArmorEnable;
        GameRules.Alone.BloodCalcEnable.Value = isBloodCalcEnable;
        currentGame!.DestroyNow();
        control.SendFunctionEnable(ZylQxEnableFunctionType.OffControlFunction, true);
        control.SendDetectionEnable(ZylDetectionType.Off);
    }

    void OnRobotIsConnect(bool connected)
    {
        // Compared before the field is overwritten: only a change from true to false is a loss, so
        // a first report of false asks nothing.
        bool lost = isConnected && !connected;
        isConnected = connected;
        // The prompt goes away by itself once the robot is back, because its condition reads
        // isConnected anew; the field must therefore already be false here.
        if (lost && IsUnderWay) AskToStop("single_device_not_connect", passes: () => isConnected);
        UpdateEffectScreen();
    }
}
