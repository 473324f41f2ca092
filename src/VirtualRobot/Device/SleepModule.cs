/*
 * Counts the seconds without movement in OnLateUpdate and puts the robot to sleep when they reach
 * the set time. Sleeping and waking both pass through SetAsleep, which reports the state, has
 * LightsModule dim or brighten, and turns the head if there is a body. Wake also restarts the
 * count; sticks, shots, a changed setting and a command lead to it.
 */
using Wheelhouse.Bridge;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>Saves the battery: left alone for a while the robot lowers its head and dims, until a stick or a shot wakes it.</summary>
public sealed class SleepModule : RobotModule
{
    const float LoweredPitch = -22, LowerMilliseconds = 1500, RaiseMilliseconds = 400;

    /// <summary>The metres a second below which the robot counts as standing.</summary>
    const float Standing = 0.05f;

    ZylLowPowerConsumptionParamValue setting = null!;
    float idleSeconds, awakePitch;

    internal bool IsAsleep { get; private set; }

    internal override void OnCreate()
    {
        Keys[ZylVyrmekSystemLowPowerConsumption] = """{"enable":false,"time":300}""";
        Keys.Remember(ZylVyrmekSystemLowPowerConsumption);

        On<ZylLowPowerConsumptionParamValue>(ZylVyrmekSystemLowPowerConsumption, chosen =>
        {
            if ((chosen.enable, chosen.time) != (setting.enable, setting.time)) Wake();
            setting = chosen;
        });
        On(ZylVyrmekSystemEnterLowPowerConsumption, () => SetAsleep(true));
        On(ZylVyrmekSystemExitLowPowerConsumption, Wake);
        Get<SteeringModule>().SticksMoved += Wake;
    }

    /// <summary>
    /// Remembered values are back by now; in OnCreate this could still be the default.
    /// </summary>
    internal override void OnStart() => setting = Keys.Get<ZylLowPowerConsumptionParamValue>(ZylVyrmekSystemLowPowerConsumption);

    internal override void OnBodyCreated()
    {
        Body.Shot += _ => Wake();
        if (IsAsleep) MoveHead();
    }

    internal override void OnLateUpdate()
    {
        if (!setting.enable || IsAsleep) return;
        // IsBuilt comes first, because asking for Body would build the arena. An unbuilt robot
        // counts as standing.
        bool moves = World.IsBuilt && (Body.Speed.Length() > Standing || Body.GimbalSpeed != default);
        idleSeconds = moves ? 0 : idleSeconds + Engine.Scene.FrameSeconds;
        if (idleSeconds >= setting.time) SetAsleep(true);
    }

    internal void Wake()
    {
        idleSeconds = 0;
        SetAsleep(false);
    }

    void SetAsleep(bool asleep)
    {
        // Without this a second call to sleep would store the lowered pitch as the one to wake to.
        if (IsAsleep == asleep) return;
        IsAsleep = asleep;
        Keys.Set(ZylVyrmekSystemIsLowPowerConsumption, asleep);
        Get<LightsModule>().ShowBrightness();
        if (World.IsBuilt) MoveHead();
    }

    void MoveHead()
    {
        float pitch = Body.Attitude.Pitch;
        if (IsAsleep) awakePitch = pitch;
        // The turn is a difference: falling asleep at a pitch of 10 it is -22 - 10 = -32, and
        // waking from there 10 - (-22) = 32.
        Get<GimbalModule>().TurnBy((IsAsleep ? LoweredPitch : awakePitch) - pitch, 0, IsAsleep ? LowerMilliseconds : RaiseMilliseconds);
    }
}
