/*
 * Connects the race room's steppers with its events. A change by the user sends checkpoints, laps
 * and speed level together, and an update event writes all three back into the controls. The base
 * class supplies the speed level and the settings that ranked rooms share.
 */
using Engine;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleRaceEventID;

namespace Wheelhouse.Battle;

/// <summary>The room of a race, whose host sets checkpoints, laps and speed.</summary>
public sealed class ViewBattleRoomRace()
    : ViewBattleRoomRanked<BattleRaceEventID>(EventID_SomeOneEnterRoom, StatisticType.BattleRaceGuide, "race----->Onready")
{
    [At("RoomSettingPanel/CheckPoint")] readonly RoomStepper checkpoints = null!;
    [At("RoomSettingPanel/LAP")] readonly RoomStepper laps = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        this.Bus(EventID_UpdateRoomUI, OnUpdateRoomUI);
    }

    void OnRaceGuideButtonClick() => Guide.Show();

    /// <summary>
    /// The event carries the whole set of values, so the two that didn't change are read from their
    /// controls and sent again.
    /// </summary>
    void OnSetCheckPointNumOrLAPNum()
    {
        Debuger.Log($"race----->OnSetCheckPointNumOrLAPNum:{checkpoints.Value} {laps.Value} {SpeedLevel}");
        EventMachine.SendEvent(EventID_SetRoomInfo, checkpoints.Value, laps.Value, SpeedLevel);
    }

    void OnUpdateRoomUI(bool isHost, int checkpointCount, int lapCount, int speedLevel)
    {
        Debuger.Log($"race----->OnUpdateRoomUI: isServer:{isHost},checkPoint:{checkpointCount},lap:{lapCount},speed:{speedLevel}");
        // The host flag goes to each control along with its value.
        checkpoints.Show(checkpointCount, isHost);
        laps.Show(lapCount, isHost);
        ShowSharedSettings(speedLevel, isHost);
    }
}
