using Wheelhouse.Control;
using Wheelhouse.Frame;

namespace Wheelhouse.Battle;

/// <summary>
/// The seat of a room in which everybody plays alone: it has a colour of its own, which is also its team, and a copy of the host's
/// settings. A mode's constructor declares its settings, then the colour.
/// </summary>
public abstract class ColoredSeat : AutoLobbyPlayer
{
    readonly List<(string Key, Synced<int> Value, Action<int> Command)> mSettings = [];
    Synced<int> mColorID = null!;
    Action<int> RpcSetColorID = null!;
    Action CmdServerCalcColorID = null!;
    bool mCopying;

    public int ColorID { get => mColorID.Value; set => mColorID.Value = value; }

    /// <summary>The lowest colour that nobody has; the host's when all are taken.</summary>
    static int FreeColor(IEnumerable<int> taken) =>
        Enumerable.Range(0, GlobeValue.CommonRobotColors.Length).Except(taken).FirstOrDefault();

    /// <summary>Declares a setting of the room, and the command that changes it; only the host's own seat is obeyed.</summary>
    /// <param name="key">Its name in <see cref="BattleData.LocalJudgeData"/>.</param>
    /// <param name="start">Its value in a new room.</param>
    /// <param name="least">The lowest that it can be.</param>
    /// <param name="most">The highest.</param>
    /// <param name="hook">Runs on every machine when it changes.</param>
    protected (Synced<int>, Action<int>) Setting(string key, int start, int least, int most, Action<int> hook)
    {
        var value = Sync(start, hook, wanted => wanted >= least && wanted <= most);
        var command = Command<int>(wanted =>
        {
            if (IsMine) value.Value = wanted;
        });
        mSettings.Add((key, value, command));
        return (value, command);
    }

    protected void DeclareColor()
    {
        mColorID = Sync(0, SetColorID, BattleValues.IsColor);
        RpcSetColorID = HostCall<int>(color =>
        {
            mColorID.Value = color;
            CmdChangeTeamID(color);
        });
        CmdServerCalcColorID = Command(() => RpcSetColorID(ColorID));
    }

    /// <summary>Writes the rules of the coming match.</summary>
    protected abstract void ConfigueRobot();

    /// <summary>Tells the room page the settings.</summary>
    protected abstract void TellSettings();

    /// <summary>The colour is chosen at once, so that a guest that never asks for one shares nobody's.</summary>
    protected internal override void Prepare(bool isHost, IReadOnlyList<AutoLobbyPlayer> others)
    {
        base.Prepare(isHost, others);
        ColorID = FreeColor(others.Cast<ColoredSeat>().Select(static seat => seat.ColorID));
        mTeamID.Value = ColorID;
        if (others is [ColoredSeat host, ..]) CopySettings(host);
    }

    protected override void start() => CmdServerCalcColorID();

    protected override int GrantTeam(int wanted) => ColorID;

    protected override void UpdatePlayerInfo()
    {
        if (IsMine)
        {
            WriteLocalPlayerData(AutoNetworkManager.PlayerSlots, ("ColorID", ColorID));
            ControllerFactory.Current.SendRobotColor(GlobeValue.CommonRobotColors[ColorID]);
        }
        TellRoomPage(ColorID);
        UpdateJudgeInfo();
    }

    /// <summary>Takes the settings of the room page, in the order in which they were declared.</summary>
    protected void OnChangeRoomInfo(object?[] values)
    {
        if (!IsOnHost) return;
        mCopying = true;
        foreach (var (setting, value) in mSettings.Zip(values)) setting.Command((int)value!);
        mCopying = false;
        UpdateJudgeInfo();
    }

    /// <summary>A room page has started, and wants the settings.</summary>
    protected void OnEnterRoom() => UpdateJudgeInfo();

    /// <summary>If this is the host's seat, gives its settings to every seat.</summary>
    protected void UpdateJudgeInfo()
    {
        if (!IsHost) return;
        foreach (var seat in Room.All<ColoredSeat>())
        {
            seat.CopySettings(this);
            seat.WriteJudgeInfo();
        }
    }

    void SetColorID(int color) => Refresh();

    void CopySettings(ColoredSeat host)
    {
        mCopying = true;
        foreach (var (own, hosts) in mSettings.Zip(host.mSettings))
            if (own.Value.Value != hosts.Value.Value) own.Value.Value = hosts.Value.Value;   // or each refresh goes out for all seats
        mCopying = false;
    }

    /// <summary>
    /// Stores the settings for the room page. It waits while only some of them are new, or the page would show a mixture.
    /// </summary>
    protected void WriteJudgeInfo()
    {
        if (mCopying) return;
        if (IsMine)
        {
            BattleData.Write(BattleData.LocalJudgeData, "localplayer",
                [.. mSettings.Select(static setting => (setting.Key, (object)setting.Value.Value)), ("ColorID", ColorID)]);
        }
        ConfigueRobot();
        TellSettings();
    }
}
