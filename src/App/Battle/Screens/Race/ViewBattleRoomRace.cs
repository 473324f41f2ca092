using Engine;
using Wheelhouse.Cockpit;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleRaceEventID;

namespace Wheelhouse.Battle;

/// <summary>The room of a race, whose host sets checkpoints, laps and speed.</summary>
public sealed class ViewBattleRoomRace : ViewBattleRoom
{
    [At("RoomSettingPanel/CheckPoint")] readonly RoomStepper checkpoints = null!;
    [At("RoomSettingPanel/LAP")] readonly RoomStepper laps = null!;
    [At("RoomSettingPanel/Speed")] readonly RoomStepper speed = null!;

    GuidePanel Guide => View.Guide("BattleRaceGuidePanel");

    protected override void OnCreate()
    {
        base.OnCreate();
        this.Bus(EventID_UpdateRoomUI, OnUpdateRoomUI);
    }

    protected override void OnStart()
    {
        EventMachine.SendEvent(EventID_SomeOneEnterRoom);
        Guide.ShowOnce(StatisticType.BattleRaceGuide);
    }

    protected override void OnReady(bool ready)
    {
        Debuger.Log("race----->Onready");
        base.OnReady(ready);
    }

    void OnRaceGuideButtonClick() => Guide.Show();

    void OnSetCheckPointNumOrLAPNum()
    {
        Debuger.Log($"race----->OnSetCheckPointNumOrLAPNum:{checkpoints.Value} {laps.Value} {speed.Value}");
        EventMachine.SendEvent(EventID_SetRoomInfo, checkpoints.Value, laps.Value, speed.Value);
    }

    void OnUpdateRoomUI(bool isHost, int checkpointCount, int lapCount, int speedLevel)
    {
        Debuger.Log($"race----->OnUpdateRoomUI: isServer:{isHost},checkPoint:{checkpointCount},lap:{lapCount},speed:{speedLevel}");
        checkpoints.Show(checkpointCount, isHost);
        laps.Show(lapCount, isHost);
        speed.Show(speedLevel, isHost);
        HideParamButton();
    }
}
