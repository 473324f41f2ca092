using Engine;
using Wheelhouse.Cockpit;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleArenaEventID;

namespace Wheelhouse.Battle;

/// <summary>The room of an Arena match, whose host sets time, armour, speed and gun.</summary>
public sealed class ViewBattleRoomArena : ViewBattleRoom
{
    [At("RoomSettingPanel/Time")] readonly RoomStepper time = null!;
    [At("RoomSettingPanel/Armor")] readonly RoomStepper armor = null!;
    [At("RoomSettingPanel/Speed")] readonly RoomStepper speed = null!;
    [At("RoomSettingPanel/GunType")] readonly GunChoice gun = null!;

    GuidePanel Guide => View.Guide("BattleArenaGuidePanel");

    protected override void OnCreate()
    {
        base.OnCreate();
        this.Bus(EventID_UpdateRoomUI, OnUpdateRoomUI);
    }

    protected override void OnStart()
    {
        EventMachine.SendEvent(EventID_SomeOneEnterRoom);
        Guide.ShowOnce(StatisticType.BattleArenaGuide);
    }

    protected override void OnReady(bool ready)
    {
        Debuger.Log("Arena -----> OnReady");
        base.OnReady(ready);
    }

    void OnArenaGuideButtonClick() => Guide.Show();

    void OnSetArenaInfo() => EventMachine.SendEvent(EventID_SetRoomInfo, time.Value, armor.Value, gun.Value, speed.Value);

    void OnUpdateRoomUI(bool isHost, int minutes, int armorLevel, int gunType, int speedLevel)
    {
        Debuger.Log($"Arena -----> OnUpdateRoomUI: isServer:{isHost},time:{minutes},armor:{armorLevel},gun:{gunType},speed:{speedLevel}");
        time.Show(minutes, isHost);
        armor.Show(armorLevel, isHost);
        speed.Show(speedLevel, isHost);
        gun.Show(gunType, isHost);
        HideParamButton();
    }
}
