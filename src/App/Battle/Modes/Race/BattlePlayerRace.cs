using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.World;
using static Wheelhouse.Battle.BattleRaceEventID;

namespace Wheelhouse.Battle;

/// <summary>A player in a race. Its owner's machine turns markers into checkpoints; the host counts them one by one.</summary>
public sealed class BattlePlayerRace : BattlePlayer
{
    public const int Unranked = -1, NotFinished = -2;

    /// <summary>Seconds after a checkpoint in which no other counts.</summary>
    const float TimeInterval = 0.8f;

    /// <summary>The sounds of a checkpoint, and of the last one of a lap.</summary>
    const string getAudioClip = "marker", lastCheckPointAudioClip = "lap";

    static readonly int Zero_CheckPoint_ID = MarkerIds.Digit(0);

    public readonly Action<int> CmdSetCheckPointNum, CmdSetLapNum, CmdSetCurrentLap, CmdSetCurrentCheckPointID;
    public readonly Action<long> CmdSetCurrentCheckPointTime;
    readonly Action<bool> CmdSetCurrentCheckPointIDChange;

    readonly Synced<int> mLapNum, mCurrentLap, mCheckPointNum, mCurrentCheckPointID, mFinalRank;
    readonly Synced<long> mRaceTime, mCurrentCheckPointTime;
    readonly Synced<bool> mCurrentCheckPointIDChange;
    readonly PlayerColor mColor;
    readonly RandomSkillSlot mRandomSkill;
    readonly Turnstile mCheckpoints;

    /// <summary>The owner's own count, which is ahead of the host's while a command is under way.</summary>
    RaceProgress mDriven;

    /// <summary>On the host: the checkpoints that the owner has told of. The last of them may still wait for their time.</summary>
    int mReported;
    double mNextCheckpointAt;

    public BattlePlayerRace()
    {
        mLapNum = Sync(3, SetLapNum, static laps => laps is >= 1 and <= BattleLobbyPlayerRace.MostLaps);
        mCurrentLap = Sync(1, isValid: static lap => lap is >= 1 and <= BattleLobbyPlayerRace.MostLaps + 1);
        mCheckPointNum = Sync(5, SetCheckPointNum, static count => count is >= 1 and <= BattleLobbyPlayerRace.MostCheckpoints);
        mCurrentCheckPointID = Sync(0, SetCurrentCheckPointID, static count => count >= 0);
        Sync(false);   // "mIsRaceOVer", which nobody sets: whether a player has finished follows from its checkpoints
        mCurrentCheckPointIDChange = Sync(false);
        mFinalRank = Sync(Unranked, SetFinalRank, static rank => rank is >= NotFinished and <= AutoNetworkManager.PlayerSlots);
        mRaceTime = Sync(-1L);
        mCurrentCheckPointTime = Sync(-1L);
        mColor = new(this);
        mRandomSkill = new(this, new BattleParamEntity());
        mCheckpoints = new(this, saved: TimeInterval);   // a bad line may deliver the last two of a race together

        // The course is the seat's, whatever the commands say
        CmdSetCheckPointNum = Command<int>(_ => mCheckPointNum.Repeat());
        CmdSetLapNum = Command<int>(_ => mLapNum.Repeat());
        CmdSetCurrentLap = Command<int>(SetCurrentLap);
        CmdSetCurrentCheckPointTime = Command<long>(time =>
        {
            Require(time >= 0 && time <= RaceTime);
            if (!IsRaceOver && !IsGameOver) CurrentCheckPointTime = Math.Max(CurrentCheckPointTime, time);
        });
        CmdSetCurrentCheckPointID = Command<int>(count =>
        {
            if (IsGameOver) return;
            Require(count == mReported + 1 && !Reported.IsFinished && IsInPlay);
            bool isPossible = mCheckpoints.Pass(TimeInterval, CountCheckpoint);
            Require(isPossible);
            mReported = count;
        });
        CmdSetCurrentCheckPointIDChange = Command<bool>(changed =>
        {
            if (FromHost) mCurrentCheckPointIDChange.Value = changed;
        });
    }

    public int LapNum => mLapNum.Value;
    public int CheckPointNum => mCheckPointNum.Value;
    public int CurrentCheckPointID => mCurrentCheckPointID.Value;
    public int ColorID => mColor.ColorID;
    public Action<int> CmdSetColorID => mColor.CmdSetColorID;
    public int FinalRank { get => mFinalRank.Value; internal set => mFinalRank.Value = value; }
    public int RandomSkillID => mRandomSkill.RandomSkillID;

    /// <summary>The race clock at the last checkpoint; before the first, the player's place at the start.</summary>
    public long CurrentCheckPointTime { get => mCurrentCheckPointTime.Value; internal set => mCurrentCheckPointTime.Value = value; }

    /// <summary>Whether it has taken a checkpoint since the referee last sent the ranking.</summary>
    public bool CurrentCheckPointIDChange
    {
        get => mCurrentCheckPointIDChange.Value;
        internal set => CmdSetCurrentCheckPointIDChange(value);
    }

    /// <summary>How far the player has come, as the host has counted.</summary>
    public RaceProgress Progress => new(CheckPointNum, LapNum, CurrentCheckPointID);
    public int CurrentLap => mCurrentLap.Value;
    public bool IsRaceOver => Progress.IsFinished;

    /// <summary>The player's copy of the race clock, in milliseconds; -1 before play.</summary>
    public long RaceTime { get => mRaceTime.Value; internal set => mRaceTime.Value = value; }

    protected internal override bool HasFinished => mDriven.IsFinished;
    protected internal override bool MayFire => false;
    protected override float SkillPause => mRandomSkill.Pause;
    protected internal override (MarkerLayout, int) Boards => (MarkerLayout.BattleRace, CheckPointNum);
    protected internal override IEnumerable<(int, int)> RulesOfPlay => [GameRules.Match.StickEnable.With(true)];

    RaceProgress Reported => new(CheckPointNum, LapNum, mReported);

    /// <summary>On the host: whether the referee has let the robots go.</summary>
    bool IsInPlay => Room.All<BattleJudge>().Any(static judge => judge.State == BattleJudge.state.Playing);

    /// <summary>Whether the last checkpoint lies long enough back for the next to count.</summary>
    bool IntervalFlag => Scene.Time >= mNextCheckpointAt;

    protected internal override void Prepare(AutoLobbyPlayer seat)
    {
        base.Prepare(seat);
        var race = (BattleLobbyPlayerRace)seat;
        mCheckPointNum.Value = race.CheckPointNum;
        mLapNum.Value = race.LAPNum;
        mColor.ColorID = race.ColorID;
    }

    protected override void PlayerStart()
    {
        base.PlayerStart();
        mDriven = new(CheckPointNum, LapNum);
        CmdSetCheckPointNum(CheckPointNum);
        CmdSetLapNum(LapNum);
        mColor.Show();
        mRandomSkill.Begin();
        this.Bus(BattleEventID.EventID_StartAnimEnd, static () => Debuger.Log("race----->marker enable true"));
    }

    protected internal override void OnRobotCatchMarker(List<ZylVisionRect> markers) => OnCatchMarker(markers);

    void OnCatchMarker(List<ZylVisionRect> markers)
    {
        int expected = mDriven.Expected;
        List<ZylVisionRect>? WrongRects = null;
        foreach (var marker in markers)
        {
            mRandomSkill.PickUpAt(marker);
            int number = marker.GetID() - Zero_CheckPoint_ID;
            if (number is < 0 or > 9 || mDriven.IsFinished || IsGameOver) continue;
            var box = new ZylVisionRect { X = marker.X, Y = marker.Y, Width = marker.Width, Height = marker.Height, Info = number };
            if (number == expected && IntervalFlag) Accept(box);
            else (WrongRects ??= []).Add(box);
        }
        if (WrongRects is not null) EventMachine.SendEvent(EventID_GetWrongChekcPointUI, WrongRects);
    }

    /// <summary>Tells the robot that the match has ended. One that has finished was told at the finish.</summary>
    protected internal override void OnBattleEnd(int result)
    {
        if (!mDriven.IsFinished) mController.SendBattleEnd(0);
    }

    void Accept(ZylVisionRect checkpoint)
    {
        Debuger.LogWarning($"Get marker:{checkpoint.Info}");
        mNextCheckpointAt = Scene.Time + TimeInterval;
        mDriven = mDriven.Next();
        bool endsLap = checkpoint.Info == CheckPointNum;
        if (endsLap) CmdSetCurrentLap(mDriven.Lap);
        if (!mDriven.IsFinished)
        {
            if (endsLap) EventMachine.SendEvent(EventID_ShowLapNumUI, mDriven.Lap, LapNum);
            Scene.PlaySound(endsLap ? lastCheckPointAudioClip : getAudioClip);
        }
        CmdSetCurrentCheckPointTime(RaceTime);
        EventMachine.SendEvent(EventID_GetChekcPointUI, checkpoint, mDriven.Lap, LapNum, CheckPointNum);
        CmdSetCurrentCheckPointID(mDriven.Passed);
        if (mDriven.IsFinished) mController.SendBattleEnd(1);
    }

    /// <summary>A new lap is announced just before the checkpoint that begins it. Any other is not believed.</summary>
    void SetCurrentLap(int lap)
    {
        if (!IsGameOver && !IsRaceOver && lap == Reported.Next().Lap) mCurrentLap.Value = lap;
    }

    void CountCheckpoint()
    {
        if (!IsGameOver) mCurrentCheckPointID.Value++;
    }

    void SetLapNum(int laps) => TellOwner(EventID_InitLapNumUI, laps);

    void SetCheckPointNum(int count) => TellOwner(EventID_InitCheckPointUI, count);

    void SetFinalRank(int rank) => TellOwner(EventID_ShowFinalRankUI, rank);

    void SetCurrentCheckPointID(int count)
    {
        if (IsOnHost) CurrentCheckPointIDChange = true;
    }

    void TellOwner(BattleRaceEventID news, int value)
    {
        if (IsMine) EventMachine.SendEvent(news, value);
    }
}
