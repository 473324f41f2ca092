/*
 * Turns commands and rule values into calls on the body, and keeps the barrel's heat in step with
 * the shots. Fire commands pass through Trigger or Burst, where the interlock can refuse them; the
 * body's Shot event then reports the shot and heats the barrel. OnUpdate cools the barrel frame by
 * frame and reports its heat. A locked barrel blocks that same interlock until it is cold.
 */
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>The blaster: fires beads or the beam, heats up and cools down.</summary>
public sealed class BlasterModule : RobotModule
{
    const int GunRule = 1002, HeatRule = 1008, ManualCoolingRule = 1009, OverheatCoolingRule = 1010;

    readonly Barrel barrel = new();
    FrameTask? burst;
    int reportedHeat;

    /// <summary>Stops the trigger, and bursts.</summary>
    internal Interlock Interlock { get; } = new();

    internal override void OnCreate()
    {
        Keys.DeclareMoments(ZylVyrmekWaterGunShootFrequency, ZylVyrmekInfraredGunShootFrequency, ZylVyrmekWaterGunShootSpeed);
        Keys[ZylVyrmekSystemForesightPosition] =
            """{"zoomInPositionX":5000,"zoomInPositionY":5000,"zoomOutPositionX":5000,"zoomOutPositionY":5000}""";
        Keys[ZylVyrmekSystemSightBeadPosition] = """
            {"zoomInSightBeadPositionX":5000,"zoomInSightBeadPositionY":5000,
            "zoomOutSightBeadPositionX":5000,"zoomOutSightBeadPositionY":5000}
            """;
        Keys.Remember(ZylVyrmekSystemSightBeadPosition);
        Keep(ZylVyrmekSystemSightBeadPosition);
        On(ZylVyrmekWaterGunWaterGunFire, payload => Trigger(payload.Number == 1));
        On(ZylVyrmekInfraredGunInfraredGunFire, payload => TriggerBeam(payload.Number == 1));
        On<ZylLongParamValue>(ZylVyrmekWaterGunWaterGunFireWithTimes, shots => Burst(shots.value));
        On(ZylVyrmekSystemBarrelCoolDown, barrel.CoolDown);
        On(ZylVyrmekSystemResetBarrelOverheat, barrel.Reset);
        // With the default rates, a barrel that reaches 2000 rests for 0.5 s and then loses 1500 a
        // second, so it blocks the trigger for about 1.8 s.
        Interlock.BlockWhile(() => barrel.IsLocked);

        var rules = Get<RulesModule>();
        rules.OnRule(GunRule, gun => Body.Gun = (ZylGunType)gun);
        rules.OnRule(HeatRule, heat => barrel.HeatPerShot = heat);
        rules.OnRule(ManualCoolingRule, rate => barrel.ManualCooling = rate);
        rules.OnRule(OverheatCoolingRule, rate => barrel.OverheatCooling = rate);
    }

    internal override void OnBodyCreated() => Body.Shot += _ =>
    {
        Keys.Push(ZylVyrmekWaterGunShootFrequency, """{"value":1}""");
        if (Body.Gun == ZylGunType.WaterGun && Keys.IsListened(ZylVyrmekWaterGunShootSpeed))
            Keys.Push(ZylVyrmekWaterGunShootSpeed, new ZylFloatParamValue(VirtualBullet.Speed));
        barrel.Shoot();
    };

    internal override void OnLink(bool up) => burst?.Stop();

    internal override void OnUpdate()
    {
        // Burst asks the interlock only at its start, so a burst under way has to be stopped here
        // once a block sets in.
        if (Interlock.IsBlocked) burst?.Stop();
        barrel.Step();
        // Reports on even frames, and only a changed whole number. Heat is rounded up, so 0.2
        // counts as 1 and 0 means cold.
        if (Scene.Frame % 2 != 0 || barrel.Heat == reportedHeat) return;
        reportedHeat = barrel.Heat;
        Keys.Set(ZylVyrmekSystemGunCoolDown, reportedHeat);
    }

    /// <summary>Holds the trigger or lets it go; to be called in each frame.</summary>
    internal void Trigger(bool pulled) => Body.Fire(pulled && !Interlock.IsBlocked);

    /// <summary>Fires so many shots, spread over a second.</summary>
    internal void Burst(long shots)
    {
        // Comes before the check, so a request that is blocked still ends the burst before it.
        burst?.Stop();
        if (!Interlock.IsBlocked) burst = Body.Burst(shots);
    }

    /// <summary>The beam, whatever the rules have loaded.</summary>
    void TriggerBeam(bool pulled)
    {
        // The infrared gun is set only for the length of the Trigger call; afterwards the gun that
        // the rules chose is back.
        var loaded = Body.Gun;
        Body.Gun = ZylGunType.Infrared;
        Trigger(pulled);
        Body.Gun = loaded;
    }
}
