/*
 * Adds health, ammunition, teams and skills to a SimulatedRobot, which does the moving and
 * shooting. OnCreate adds that machine and subscribes to its shots and hits. Orders come in
 * through methods such as Move and Fire and go on to the machine in its own units; what happens
 * goes out through Listener, on which the app registers handlers by key. Health and its maximum
 * are also passed to the machine, so neither may be set before OnCreate has run.
 */
using System.Runtime.CompilerServices;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using Wheelhouse.World;
using static Wheelhouse.Bridge.ZylKeys;
using static Wheelhouse.Control.SimulatedRobot;

namespace Wheelhouse.Control;

/// <summary>Plays a game with a simulated robot.</summary>
public sealed partial class VirtualRobot : Component, IVirtualRobot
{
    /// <summary>What each hit costs, however hard it was.</summary>
    const float HitCost = 50;

    // Told in every frame, so the values are written into the same array each time
    readonly object?[] mAttitude = [0f, 0f, 0f];
    /// <summary>
    /// Kept so that the way-point mode logs its error once when it begins, not at each call.
    /// </summary>
    UnderpanMode mLastMode;

    /// <summary>The start position in the arena where the robot stands at first; empty for where its node is.</summary>
    public string Start { get; set; } = "";

    /// <summary>
    /// Whether hits cost the robot health; false for the copy of one that is driven on another machine, where its hits count.
    /// </summary>
    public bool FeelsHits { get; set; } = true;

    public bool IsControlSelf { get; set; }
    public RobotListener Listener { get; } = new();
    public SimulatedRobot Machine { get; private set; } = null!;

    /// <summary>
    /// The starting 800 goes straight into the field without running the setter, which needs the
    /// machine. Later values are not limited here; the machine's health is brought up to date
    /// before listeners are told.
    /// </summary>
    public float HP
    {
        get;
        set
        {
            field = value;
            ShowHealth();
            Listener.Send(ZylVyrmekSystemCurrentHP, value);
        }
    } = 800;

    public float MaxHP
    {
        get;
        set
        {
            field = value;
            ShowHealth();
            Listener.Send(ZylVyrmekSystemTotalHP, value);
        }
    } = 800;

    public ushort Bullets
    {
        get;
        set
        {
            field = value;
            Listener.Send(ZylVyrmekSystemCurrentBullets, value);
        }
    }

    public ushort MaxBullets
    {
        get;
        set
        {
            field = value;
            Listener.Send(ZylVyrmekSystemTotalBullets, value);
        }
    }

    public int RoleID
    {
        get;
        set
        {
            // Connect and VirtualCamera look for robots by this name, so a new role changes what
            // they have to search for.
            field = value;
            Node.Name = $"Robot-{value}";
        }
    }

    public int TeamNum { get; set; }
    public int TeamID => IControl.GetTeamID(TeamNum, RoleID);

    public void BattleBegin(int teamCount, int playerID)
    {
        // Role and team count come before the paint, because TeamID is worked out from both.
        RoleID = playerID;
        TeamNum = teamCount;
        Machine.Model.Paint = TeamID == 0 ? RobotPaint.Red : RobotPaint.Blue;
    }

    protected override void OnCreate()
    {
        Node.Tag = "VirtualRobot";
        if (Start != "")
        {
            var spot = ArenaPlan.Find(Start);
            Node.LocalPosition = new(spot.X, 0, spot.Z);
            Node.Rotation = Node.Turned(0, spot.Turn);
        }
        Machine = Node.Add<SimulatedRobot>();
        Machine.Shot += OnShot;
        Machine.Struck += OnStruck;
    }

    /// <summary>
    /// Writes into the boxed floats already in the array, which saves new ones in each frame. A
    /// handler that keeps those objects will see them change. The third value stays 0.
    /// </summary>
    protected override void OnLateUpdate(float seconds)
    {
        var gimbal = Machine.Attitude;
        Unsafe.Unbox<float>(mAttitude[0]!) = gimbal.Pitch;
        Unsafe.Unbox<float>(mAttitude[1]!) = gimbal.Yaw;
        Listener.Send(ZylGimbalAttitude, mAttitude);
    }

    /// <summary>
    /// Full strength is 100 for throttle, 50 for roll and 10 for pitch and yaw, the last three with
    /// their signs turned. In the angular-velocity mode the numbers are speeds and are passed on
    /// undivided.
    /// </summary>
    public void Move(float throttle, float roll, float pitch, float yaw, UnderpanMode underpanMode)
    {
        if (underpanMode == UnderpanMode.UnderpanModeWayPoint && underpanMode != mLastMode) Debuger.LogError("not implement");
        mLastMode = underpanMode;
        // The storm replaces the order and the reversal then acts on the result, so with both the
        // robot spins the other way: yaw 20 gives a turn of -2, and reversed a turn of 2.
        if (Suffers(SkillType.MagneticStorm))
        {
            throttle = 0;
            roll = 0;
            pitch = 0;
            yaw = 20;
        }
        if (Suffers(SkillType.ReverseOperation))
        {
            throttle = -throttle;
            roll = -roll;
            pitch = -pitch;
            yaw = -yaw;
        }
        float forward = throttle / 100, right = -roll / 50, up = -pitch / 10, turn = -yaw / 10;
        // Cases that return have dealt with the head or leave it alone; those that break go on to
        // Aim below, as does a mode not listed. In the tank mode roll turns the chassis instead of
        // moving it sideways.
        switch (underpanMode)
        {
            case UnderpanMode.UnderpanModeYawFollow or UnderpanMode.UnderpanModeWayPoint: Machine.Steer(forward, right, up, turn); return;
            case UnderpanMode.UnderpanModeTank: Machine.Drive(forward * FullSpeed, 0, right * FullTurn); break;
            case UnderpanMode.UnderpanModeFPV: Machine.Drive(forward * FullSpeed, right * FullSpeed, 0, byHead: true); break;
            case UnderpanMode.UnderpanModeAngularVelocity: Machine.Drive(throttle, -roll, -yaw); return;
        }
        Machine.Aim(up * FullTurn, turn * FullTurn);
    }

    public void Fire(int value) => Machine.Fire(value != 0);
    public void StopUnderpan() => Machine.Drive(0, 0, 0);
    public void StopGimbal() => Machine.StopGimbal();
    public void ResetGimbal() => Machine.ResetGimbal();

    public void SendCameraDigitalZoom(long zoom, bool isSmooth)
    {
        Listener.Send(ZylCameraDigitalZoomFactor, (int)zoom);
        VirtualCamera.Instance?.Zoom(zoom, isSmooth);
    }

    public Color LEDColor => Machine.LEDColor;
    public void SendRobotColor(Color color) => Machine.Shine(ZylLEDDeviceIDMask.All, color);
    public void SendLEDColor(ZylLEDDeviceIDMask deviceID, ushort time, Color color) => Machine.Shine(deviceID, color, time);
    public void SendLEDClose(ZylLEDDeviceIDMask deviceID) => Machine.Shine(deviceID, Color.Clear);
    public void SendLEDReset() => Machine.ResetLights();

    void OnShot(Node muzzle) => Listener.Send(ZylVyrmekWaterGunWaterGunFire, muzzle.WorldPosition, muzzle.WorldRotation);

    /// <summary>
    /// The hardness loses its fraction, so 15.3 is told as 15. An attacker of -1 means that no
    /// robot with a role dealt the blow.
    /// </summary>
    void OnStruck(ArmorHit hit)
    {
        var attacker = hit.By?.Node.Get<VirtualRobot>();
        if (attacker is not null) Debuger.Log($"Be Hited By Robot : {attacker.RoleID}");
        ArmorBeHited(hit.Plate, (int)hit.Speed, attacker?.RoleID ?? -1);
    }

    /// <summary>
    /// A robot that feels no hits returns before anything is told. Otherwise 800 health lasts 16
    /// hits, and 30 falls to 0, not below. Listeners hear of the new health before they hear of the
    /// hit.
    /// </summary>
    public void ArmorBeHited(int ID, int value, int attackID)
    {
        if (!FeelsHits) return;
        Debuger.Log($"[{Node.Name}] Armor [{ID}] being hit. Value [{value}].");
        HP = Math.Clamp(HP - HitCost, 0, MaxHP);
        Listener.Send(ZylArmorUnderAttack, ID, value, attackID);
    }

    /// <summary>
    /// The machine gets a share from 0 to 1: 600 of 800 is 0.75, and 900 of 800 counts as 1. Zero
    /// health is dealt with first, so that a maximum of zero does not lead to 0 divided by 0.
    /// </summary>
    void ShowHealth() => Machine.Health = HP <= 0 ? 0 : Math.Min(1, HP / MaxHP);
}
