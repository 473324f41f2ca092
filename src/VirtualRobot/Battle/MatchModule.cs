using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.World;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>The robot as a player of a match: its id, start place and side, and the limits that hold while a match's page shows.</summary>
public sealed class MatchModule : RobotModule
{
    const int SpeedRule = 1006, ShotRateRule = 1007, SticksRule = 1033;

    /// <summary>Shots a second by tapping the trigger, where the rules set no limit.</summary>
    const int MostTaps = 30;

    /// <summary>Metres: so near that one has to drive to a board.</summary>
    const float MarkerRange = 1.5f;
    const int ReportsPerSecond = 10;

    ZylGameRoleConfigParamValue role = new();
    Spot start;
    int speedRule = SpeedLevels.Medium, shotsPerSecond;
    long nextShotFrame;
    bool obeysSticks = true, wasOnPage;

    internal int PlayerID => role.playerID;

    internal bool IsOnPage => Switches.IsOnMatchPage;

    /// <summary>Whether a match runs: from game start to game end, through a lost link.</summary>
    internal bool IsRunning { get; private set; }

    /// <summary>
    /// Whether the robot is in a match's arena: from game start until the match's page or its room is left. It stays there while the
    /// result shows.
    /// </summary>
    internal bool TakesPart { get; private set; }

    /// <summary>The level that replaces the user's; null outside a match.</summary>
    internal int? SpeedLevel => !IsOnPage ? null
        : speedRule is >= SpeedLevels.Fast and <= SpeedLevels.Slow ? speedRule
        : SpeedLevels.Medium;

    /// <summary>Metres a second that a match sets in place of a level; null if it doesn't.</summary>
    internal float? TopSpeed => IsOnPage && speedRule > SpeedLevels.Slow ? speedRule / 1000f : null;

    /// <summary>The least time between two shots of a player of the match.</summary>
    internal float SecondsPerShot => 1f / (shotsPerSecond > 0 ? shotsPerSecond : MostTaps);

    /// <summary>The colour that replaces the player's in a match of teams.</summary>
    internal Color? TeamLight { get; private set; }

    internal event Action? Left;

    SwitchesModule Switches => field ??= Get<SwitchesModule>();

    internal override void OnCreate()
    {
        On<ZylGameRoleConfigParamValue>(ZylVyrmekSystemGameRoleConfig, given => role = given);
        On(ZylVyrmekSystemGameStart, Begin);
        On(ZylVyrmekSystemGameEnd, End);
        // Every robot can launch every skill that the rule table names
        Keep(ZylVyrmekSystemCarAndSkillID, ZylVyrmekSystemConfigSkillTable);

        var rules = Get<RulesModule>();
        rules.OnRule(SpeedRule, speed => speedRule = speed);
        rules.OnRule(ShotRateRule, rate => shotsPerSecond = rate);
        rules.OnRule(SticksRule, on => obeysSticks = on != 0);
        Get<SteeringModule>().Interlock.BlockWhile(IsHeld);
        Get<BlasterModule>().Interlock.BlockWhile(IsHeld);
    }

    internal override void OnBodyCreated() => Body.Shot += _ =>
    {
        if (!IsOnPage || shotsPerSecond <= 0) return;
        nextShotFrame = Scene.Frame + (long)Math.Ceiling(60.0 / shotsPerSecond);
        Body.Jammed = true;
    };

    internal override void OnUpdate()
    {
        if (IsOnPage == wasOnPage) return;
        wasOnPage = IsOnPage;
        var vision = Get<VisionModule>();
        (vision.MarkerRange, vision.ReportsPerSecond) =
            IsOnPage ? (MarkerRange, ReportsPerSecond) : (VisionModule.UsualMarkerRange, VisionModule.UsualReportsPerSecond);
        if (!IsOnPage) Leave();
    }

    internal override void OnLateUpdate()
    {
        if (Scene.Frame == nextShotFrame) Body.Jammed = false;
        // Nothing stops a copy, so one can push the robot over a wall
        if (TakesPart && !ArenaPlan.Contains(Body.Node.WorldPosition)) Body.PlaceAt(start);
    }

    /// <summary>Ends the match when the program ends: the room is left after the robot has stopped and can report nothing.</summary>
    internal override void OnStop() => TakesPart = false;

    internal void Leave()
    {
        if (!TakesPart) return;
        End();
        TakesPart = false;
        Dress(RobotPaint.Neutral, litAlike: false);
        Left?.Invoke();
    }

    bool IsHeld() => IsOnPage && !obeysSticks;

    void Begin()
    {
        IsRunning = true;
        Keys.Set(ZylVyrmekSystemIsGameRunning, true);
        if (!IsOnPage) return;
        TakesPart = true;
        start = StartPlaces.Of(Switches.Page, PlayerID);
        Body.PlaceAt(start);
        Dress(IControl.GetTeamID(role.numberOfTeams, PlayerID) == 0 ? RobotPaint.Red : RobotPaint.Blue,
            litAlike: Switches.Page == ZylAppPage.MultiPlayerPlayingTeam);
    }

    void End()
    {
        IsRunning = false;
        Keys.Set(ZylVyrmekSystemIsGameRunning, false);
        Get<BuffsModule>().Clear();
    }

    void Dress(RobotPaint paint, bool litAlike)
    {
        Body.Model.Paint = paint;
        TeamLight = litAlike ? Color.From(paint.TeamColor) : null;
        Get<LightsModule>().ShowColor();
    }
}
