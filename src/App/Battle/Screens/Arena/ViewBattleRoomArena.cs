/*
 * Passes the match settings between the room page's controls and the event bus. OnSetArenaInfo
 * sends what the controls hold, and OnUpdateRoomUI puts reported values back into them, along with
 * whether this is the host.
 */
using Engine;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleArenaEventID;

namespace Wheelhouse.Battle;

/// <summary>The room of an Arena match, whose host sets time, armour, speed and gun.</summary>
public sealed class ViewBattleRoomArena()
    : ViewBattleRoomRanked<BattleArenaEventID>(EventID_SomeOneEnterRoom, StatisticType.BattleArenaGuide, "Arena -----> OnReady")
{
    [At("RoomSettingPanel/Time")] readonly RoomStepper time = null!;
    [At("RoomSettingPanel/Armor")] readonly RoomStepper armor = null!;
    [At("RoomSettingPanel/GunType")] readonly GunChoice gun = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        this.Bus(EventID_UpdateRoomUI, OnUpdateRoomUI);
    }

    void OnArenaGuideButtonClick() => Guide.Show();

    /// <summary>
    /// Sends all four values together, whichever has changed. They travel without names, so their
    /// order is part of the event: time, armour, gun, speed, as in OnUpdateRoomUI.
    /// </summary>
    void OnSetArenaInfo() => EventMachine.SendEvent(EventID_SetRoomInfo, time.Value, armor.Value, gun.Value, SpeedLevel);

    void OnUpdateRoomUI(bool isHost, int minutes, int armorLevel, int gunType, int speedLevel)
    {
        Debuger.Log($"Arena -----> OnUpdateRoomUI: isServer:{isHost},time:{minutes},armor:{armorLevel},gun:{gunType},speed:{speedLevel}");
        time.Show(minutes, isHost);
        armor.Show(armorLevel, isHost);
        gun.Show(gunType, isHost);
        ShowSharedSettings(speedLevel, isHost);
    }
}
