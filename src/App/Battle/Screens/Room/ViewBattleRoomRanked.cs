using Engine;
using Wheelhouse.Cockpit;
using Wheelhouse.Frame;

namespace Wheelhouse.Battle;

/// <summary>The room of a mode without teams. It has a guide, a speed among its settings, and the battle parameters.</summary>
/// <param name="entered">The mode's event that asks the host's seat for the settings.</param>
/// <param name="guide">The counter by which the guide opens once; its panel is named after it.</param>
/// <param name="readyLine">What the log says when the ready button is pressed.</param>
public abstract class ViewBattleRoomRanked<TEvent>(TEvent entered, StatisticType guide, string readyLine) : ViewBattleRoom
    where TEvent : struct, Enum
{
    [At("RoomSettingPanel/Speed")] readonly RoomStepper speed = null!;

    protected int SpeedLevel => speed.Value;
    protected GuidePanel Guide => View.Guide($"{guide}Panel");

    protected override void OnStart()
    {
        EventMachine.SendEvent(entered);
        Guide.ShowOnce(guide);
    }

    protected override void OnReady(bool ready)
    {
        Debuger.Log(readyLine);
        base.OnReady(ready);
    }

    /// <summary>The battle parameters can be opened only until the room's settings have arrived.</summary>
    protected void ShowSharedSettings(int speedLevel, bool isHost)
    {
        speed.Show(speedLevel, isHost);
        Node["TopBar/Buttons/BattleParamButton"].Active = false;
    }
}
