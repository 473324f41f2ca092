/*
 * Turns the application's words into calls on the simulated robot and writes what happens to it
 * into the key store. The constructor subscribes to shots and hits and starts two endless tasks:
 * Live goes round once a frame, TellSpeed every tenth of a second. Drive fills the speed field,
 * Live applies it, and a moved stick or Halt empties it. While Barrel is locked, Fire starts
 * nothing and Live stops a running burst. Judge loads a game's rules, by which OnStruck and
 * SetHealth then reckon.
 */
using System.Numerics;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>Does with the robot what the application's words say, and tells what happens to it.</summary>
sealed class Driver
{
    /// <summary>The rules that it minds, by their numbers in a game's list.</summary>
    const int GunRule = 1002, HealthRule = 1004, HitRule = 1005, ArmorRule = 1031, LossRule = 1032;
    const int HeatRule = 1008, AskedCoolRule = 1009, ForcedCoolRule = 1010;

    /// <summary>What running into something costs, beside a hit.</summary>
    const float Bump = 0.1f;

    readonly SimulatedRobot robot;
    readonly KeyStore keys;
    float health = 100, total = 100, hit = 10;
    bool bumpsCount = true, losesHealth = true;
    /// <summary>
    /// Null leaves the robot to the sticks; otherwise Live repeats this speed each frame.
    /// </summary>
    ChassisWord? speed;
    FrameTask? burst;
    GimbalAttitude told;
    int toldHeat;
    bool countsHits = true;

    public Driver(SimulatedRobot robot, KeyStore keys)
    {
        (this.robot, this.keys) = (robot, keys);
        robot.Shot += _ => keys.Push(ZylVyrmekWaterGunShootFrequency, """{"value":1}""");
        robot.Shot += _ => Barrel.Shoot();
        robot.Struck += OnStruck;
        robot.Run(Live());
        robot.Run(TellSpeed());
    }

    public Barrel Barrel { get; } = new();

    /// <summary>By the sticks, as long as no speed was set that they leave alone.</summary>
    public void Steer(ulong word)
    {
        var stick = StickWord.Unpack(word);
        // Centred sticks keep a set speed, so a steady stream of zero words doesn't end it.
        // Without one, zeros still go to the robot and bring the sticks' last order to an end.
        if (stick is not { LeftVertical: 0, LeftHorizontal: 0, RightVertical: 0, RightHorizontal: 0 }) speed = null;
        if (speed is null) robot.Steer(stick.LeftVertical, stick.LeftHorizontal, stick.RightVertical, stick.RightHorizontal);
    }

    /// <summary>At a speed, until another one comes.</summary>
    public void Drive(ulong word) => speed = ChassisWord.Unpack(word);

    public void Fire(ulong word) => robot.Fire(word == 1 && !Barrel.IsLocked);

    public void Fire(long times)
    {
        // Stopped even when the barrel is locked, so two bursts never overlap.
        burst?.Stop();
        if (!Barrel.IsLocked) burst = robot.Burst(times);
    }

    /// <summary>Ends all that would go on by itself.</summary>
    public void Halt()
    {
        speed = null;
        burst?.Stop();
        robot.StopGimbal();
    }

    public void Turn(ZylGimbalSpeedRotationParamValue turn) => robot.TurnGimbal(turn.pitch / 10f, turn.yaw / 10f);

    public void Turn(ZylGimbalAngleRotationParamValue turn) => Turn(turn.pitch / 10f, turn.yaw / 10f, turn.time);

    // These angles count from the front, not from where the gimbal looks
    public void TurnYaw(ZylGimbalAngleRotationParamValue turn) => Turn(0, turn.yaw / 10f - robot.Attitude.YawOpposite, turn.time);
    /// <summary>
    /// The target less the present pitch: 200 stands for 20, and from a pitch of 5 the gimbal turns
    /// by 15.
    /// </summary>
    public void TurnPitch(ZylGimbalAngleRotationParamValue turn) => Turn(turn.pitch / 10f - robot.Attitude.Pitch, 0, turn.time);

    void Turn(float pitch, float yaw, float milliseconds)
    {
        // A yaw of 90 in 2000 ms becomes 45 a second for 2 seconds. Without a positive time there
        // is no speed to reckon, and the word is dropped.
        if (milliseconds > 0) robot.TurnGimbal(1000 * pitch / milliseconds, 1000 * yaw / milliseconds, milliseconds / 1000);
    }

    public void Return() => robot.ResetGimbal();

    public void Shine(ZylGameColorConfigParamValue color) =>
        robot.Shine(ZylLEDDeviceIDMask.All, new((byte)color.R, (byte)color.G, (byte)color.B));

    public void Shine(ZylLEDColorParamValue light) => robot.Shine(light.deviceID,
        light.flashMode == ZylLEDFlashMode.AlwaysOff ? Color.Clear : new(light.R, light.G, light.B),
        light.flashMode == ZylLEDFlashMode.Flash ? (ushort)(light.time1 + light.time2) : (ushort)0);

    /// <param name="rules">How many there are, then the number and the value of each.</param>
    public void Judge(List<int> rules)
    {
        // With a count of 2 the pairs begin at 1 and 3. The first test also ends the loop for an
        // empty list, before rules[0] is read, and for one shorter than its count claims.
        for (int i = 1; i + 1 < rules.Count && i < 2 * rules[0]; i += 2)
        {
            int value = rules[i + 1];
            switch (rules[i])
            {
                case GunRule: robot.Gun = (ZylGunType)value; break;
                // At least 1, because SetHealth divides by it.
                case HealthRule: total = Math.Max(1, value); break;
                case HitRule: hit = value; break;
                case HeatRule: Barrel.Increase = value; break;
                case AskedCoolRule: Barrel.Asked = value; break;
                case ForcedCoolRule: Barrel.Forced = value; break;
                case ArmorRule: bumpsCount = value != 0; break;
                case LossRule: losesHealth = value != 0; break;
            }
        }
        // Comes after the loop, when the total is settled; each new list of rules therefore
        // restores full health.
        Heal(1);
    }

    public void Switch(List<ZylFunctionEnableInfo> functions) =>
        countsHits = functions.Find(static function => function.id == ZylQxEnableFunctionType.Blooded)?.enable ?? countsHits;

    /// <summary>Sets the health, from 0 to 1.</summary>
    public void Heal(float part) => SetHealth(total * part);

    /// <summary>
    /// Takes points, whereas the robot gets a share: 50 of 200 is 0.25. The total is told only when
    /// it changes, the current health each time.
    /// </summary>
    void SetHealth(float now)
    {
        (health, robot.Health) = (now, now / total);
        keys[ZylVyrmekSystemTotalHP] = new ZylFloatParamValue(total).Encode();
        keys.Push(ZylVyrmekSystemCurrentHP, new ZylFloatParamValue(health).Encode());
    }

    void OnStruck(ArmorHit blow)
    {
        // With a hit of 10, a bullet costs 10 and any other blow 1, or 0 if bumps don't count.
        float damage = !losesHealth ? 0 : blow.Kind == ZylArmorUnderAttackType.Bullet ? hit : bumpsCount ? hit * Bump : 0;
        keys.Push(ZylArmorUnderAttack,
            new ZylArmorUnderAttackParamValue { index = blow.Plate, attackType = blow.Kind, playerID = -1, damage = damage }.Encode());
        // The blow has been told by now, so switching hits off spares the health but not the
        // report.
        if (countsHits) SetHealth(Math.Max(0, health - damage));
    }

    IEnumerator<Wait> Live()
    {
        while (true)
        {
            if (Barrel.IsLocked) burst?.Stop();
            if (speed is { } way) robot.Drive(way.X, way.Y, -way.Z);
            // Compared with the last attitude told, not that of the frame before, so a change
            // between two reports isn't lost.
            if (robot.Scene.Frame % 3 == 0 && robot.Attitude != told) Tell(told = robot.Attitude);
            Barrel.Step();
            if (robot.Scene.Frame % 2 == 0 && Barrel.Heat != toldHeat)
                keys[ZylVyrmekSystemGunCoolDown] = new ZylLongParamValue(toldHeat = Barrel.Heat).Encode();
            yield return Wait.Frame;
        }
    }

    /// <summary>Ten times a second while it changes, in steps of 5 cm/s.</summary>
    IEnumerator<Wait> TellSpeed()
    {
        for (Vector2 before = default; ;)
        {
            yield return Wait.Seconds(0.1f);
            // A speed of 1.23 becomes 24.6, rounds to 25 and is told as 1.25.
            var now = Vector2.Round(robot.Speed * 20) / 20;
            if (now != before) keys[ZylVyrmekChassisSpeed] = new QXVyrmekChassisSpeedParamValue { xSpeed = now.X, ySpeed = now.Y }.Encode();
            before = now;
        }
    }

    void Tell(GimbalAttitude gimbal) => keys[ZylGimbalAttitude] = new ZylGimbalAttitudeParamValue
    {
        pitch = gimbal.Pitch,
        yaw = gimbal.Yaw,
        yawOpposite = gimbal.YawOpposite,
        pitchSpeed = robot.GimbalSpeed.Y,
        yawSpeed = robot.GimbalSpeed.X,
    }.Encode();
}
