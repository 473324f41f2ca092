using System.Numerics;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.World;

namespace Wheelhouse.Control;

/// <summary>
/// A robot that drives, aims, shoots and is hit as a real one, wherever its orders come from. Orders to move hold for one frame, so
/// it stops by itself when they end. Lengths are metres, angles degrees, and right and up are positive.
/// </summary>
public sealed class SimulatedRobot : Component
{
    /// <summary>What full sticks mean: metres a second, degrees a second.</summary>
    public const float FullSpeed = 1.5f, FullTurn = 290;

    /// <summary>Frames from one shot to the next while the trigger is held.</summary>
    public const int FramesPerShot = 9;

    /// <summary>How eagerly the chassis follows the gimbal: in a second it would turn so many times what is missing.</summary>
    const float Eagerness = 6;

    Chassis mChassis = null!;
    Gimbal mGimbal = null!;
    Blaster mBlaster = null!;
    AimingArc mLine = null!;
    VirtualLED[] mLedList = [];
    Vector2 mWay, mAim;
    float mTurn, mHeld;
    bool mFollows;

    public RobotModel Model { get; private set; } = null!;
    public Body Body => mChassis.mUnderpanRigidbody;

    /// <summary>Where shots leave, along its forward axis.</summary>
    public Node Muzzle { get; private set; } = null!;

    /// <summary>
    /// Where the barrel begins. Its muzzle may poke into what the robot leans on, so whoever asks what a shot meets looks from here.
    /// </summary>
    public Vector3 Breech => Muzzle.WorldPosition - Muzzle.Forward * Blaster.Length;

    /// <summary>Sends skills at one other robot.</summary>
    public VirtualInfraredRay InfraredRay { get; private set; } = null!;

    /// <summary>The colour of the robot's first light.</summary>
    public Color LEDColor => mLedList[0].color;

    /// <summary>Beads or the infrared beam; null shoots nothing, for owners that show the shots another way.</summary>
    public ZylGunType? Gun { get; set; } = ZylGunType.WaterGun;

    /// <summary>Whether a line in the air shows where a bead would fly: for the user's own robot.</summary>
    public bool ShowsAim { get; set; }

    /// <summary>While this is set no shot leaves the blaster.</summary>
    public bool Jammed { get; set; }

    /// <summary>What is left of the robot's health, from 0 to 1. Without health the robot lies still and smokes.</summary>
    public float Health
    {
        get;
        set
        {
            field = value;
            Model.Lights.SetHealth(value);
            Model.Node["Explosion"].Active = value <= 0;
        }
    } = 1;

    /// <summary>While this is set the robot drives and turns its head even without health. It still can't fire.</summary>
    public bool Limps { get; set; }

    /// <summary>Where the head looks: its pitch, its direction in the arena, and its turn against the chassis.</summary>
    public GimbalAttitude Attitude => new(mGimbal.Pitch, mGimbal.Direction, mGimbal.Yaw);

    /// <summary>Metres a second over the ground, forward and to the right of the chassis.</summary>
    public Vector2 Speed => new(Vector3.Dot(Body.Velocity, Node.Forward), Vector3.Dot(Body.Velocity, Node.Right));

    /// <summary>How fast the gimbal is told to turn, to the right and up.</summary>
    public Vector2 GimbalSpeed => mGimbal.Speed;

    /// <summary>A shot leaves the muzzle.</summary>
    public event Action<Node>? Shot;

    /// <summary>An armour plate was hit.</summary>
    public event Action<ArmorHit>? Struck;

    protected override void OnCreate()
    {
        Model = Node.Add<RobotModel>();
        mChassis = new(Node);
        mGimbal = new(mChassis, Node["Gimbal"], Node["Gimbal/Node"]);
        Muzzle = Node["Gimbal/Node/Gun/BullatTransform"];
        mBlaster = new(this, Muzzle);
        InfraredRay = Node["Gimbal/Node/Gun/InfraredRay1"].Add<VirtualInfraredRay>();
        mLine = Node.Get<AimingArc>("Gimbal/Node/Gun/node1");
        mLedList = [.. Model.Lights.All.Select(light => new VirtualLED(light))];
        RobotSolids.Build(Node);
        VirtualArmor.Build(Node);
    }

    /// <summary>
    /// Drives by the sticks of a cockpit, each way from -1 to 1; a mouse may turn faster. Forward is where the head looks,
    /// and the chassis follows it.
    /// </summary>
    public void Steer(float forward, float right, float up, float turn)
    {
        DriveByHead(Math.Clamp(forward, -1, 1) * FullSpeed, Math.Clamp(right, -1, 1) * FullSpeed);
        Aim(up * FullTurn, turn * FullTurn);
    }

    /// <summary>Drives at a speed. Forward is where the head looks, and the chassis turns after it.</summary>
    public void DriveByHead(float forward, float right)
    {
        Drive(forward, right, 0, byHead: true);
        mFollows = true;
    }

    /// <summary>Drives at a speed, and turns so many degrees a second. The head keeps looking where it looks.</summary>
    /// <param name="byHead">Whether forward is where the head looks, not where the bow points.</param>
    public void Drive(float forward, float right, float turn, bool byHead = false)
    {
        var (sin, cos) = MathF.SinCos(byHead ? float.DegreesToRadians(mGimbal.Yaw) : 0);
        mWay = new(right * cos + forward * sin, forward * cos - right * sin);
        this.mTurn = turn;
        mFollows = false;
    }

    /// <summary>Lets the wheels of a lifted robot run, in turns a minute: front left, front right, back left, back right.</summary>
    public void SpinWheels(Vector4 speeds) => mChassis.Spin(speeds);

    /// <summary>Turns the head, so many degrees a second.</summary>
    public void Aim(float up, float right) => mAim = new(right, up);

    /// <summary>Turns the head by itself for some seconds, or until it is told something else.</summary>
    public void TurnGimbal(float up, float right, float seconds = float.PositiveInfinity) => mGimbal.Turn(new(right, up), seconds);
    public void StopGimbal() => mGimbal.Turn(default, 0);
    public void ResetGimbal() => mGimbal.Return();

    /// <summary>Points the head at once, in degrees up and to the right of the chassis' front.</summary>
    public void SetGimbal(float pitch, float yaw) => mGimbal.Set(pitch, yaw);

    /// <summary>Puts the robot down at rest, with its head level and to the front.</summary>
    public void PlaceAt(Spot spot)
    {
        Node.WorldPosition = new(spot.X, spot.Height, spot.Z);
        Node.WorldRotation = Node.Turned(0, spot.Turn);
        Body.Velocity = default;
        Body.AngularVelocity = default;
        mGimbal.Center();
    }

    /// <summary>Holds the trigger or lets it go; to be said in each frame.</summary>
    public void Fire(bool trigger)
    {
        if (Health <= 0 || !mBlaster.Pull(trigger && !Jammed)) return;
        Shot?.Invoke(Muzzle);
        if (Gun is { } gun) mBlaster.Shoot(gun);
    }

    /// <summary>
    /// How a wheel turns, in turns a minute, and stands, in degrees. The wheels are front left, front right, back left, back right.
    /// </summary>
    public (float Speed, float Angle) Wheel(int index) => mChassis[index].Reading;

    /// <summary>Taps the trigger.</summary>
    public void FireOnce()
    {
        Fire(false);
        Fire(true);
        Fire(false);
    }

    /// <summary>Fires so many shots, spread over a second.</summary>
    public FrameTask Burst(long shots) => Run(Shoot(shots));

    IEnumerator<Wait> Shoot(long shots)
    {
        for (long i = 0; i < shots; i++)
        {
            FireOnce();
            yield return Wait.Seconds(1f / shots);
        }
    }

    /// <summary>Gives lights a colour, one that blinks if there is a time from one flash to the next, in milliseconds.</summary>
    public void Shine(ZylLEDDeviceIDMask groups, Color color, ushort time = 0)
    {
        foreach (var light in mLedList)
        {
            if (!Means(groups, light)) continue;
            if (time == 0) light.SetLEDColor(color);
            else light.SetLEDColor(time, color, Scene.Time);
        }
    }

    /// <returns>What makes the lights shine again as they do now. The health light goes on showing health.</returns>
    public Action SaveLights() => (Action)Delegate.Combine(
        [.. mLedList.Where(static light => light.LedID != ZylLEDDeviceIDMask.BloodStick).Select(static light => light.Save())])!;

    /// <summary>Gives lights the colours that they had at first.</summary>
    public void ResetLights()
    {
        foreach (var light in mLedList) light.SetLEDColorReset();
        Model.Lights.SetHealth(Health);
    }

    /// <summary>Takes a blow on an armour plate.</summary>
    public void Feel(ArmorHit hit) => Struck?.Invoke(hit);

    protected override void OnLateUpdate(float seconds)
    {
        if (Health <= 0 && !Limps)
        {
            Forget();
            StopGimbal();
        }
        mGimbal.Step(mAim, seconds);
        mChassis.Step(mWay.Y, mWay.X, mFollows ? FollowHead(seconds) : float.DegreesToRadians(mTurn), seconds);
        foreach (var light in mLedList) light.Step(Scene.Time);
        mLine.Points.Clear();
        if (ShowsAim && Health > 0) mBlaster.Aim(mLine.Points);
        Forget();
    }

    /// <summary>
    /// How fast the chassis is to turn after the head, in radians a second. Where something keeps it from turning it drives on without,
    /// and tries again now and then: trying takes all the strength that gets it out of there.
    /// </summary>
    float FollowHead(float seconds)
    {
        const float Slow = 0.2f, Fast = 0.5f, Patience = 0.3f, Pause = 0.7f;
        float wanted = float.DegreesToRadians(mGimbal.Speed.X + Eagerness * mGimbal.Yaw);
        bool isHeld = mWay != default && Math.Abs(wanted) > Fast && Body.AngularVelocity.Length() < Slow;
        mHeld = Math.Max(0, mHeld + (isHeld ? seconds : -seconds));
        if (mHeld > Patience + Pause) mHeld = 0;
        return mHeld > Patience ? 0 : wanted;
    }

    void Forget()
    {
        mWay = default;
        mAim = default;
        mTurn = 0;
        mFollows = false;
    }

    /// <summary>
    /// Whether an order for these groups is for this light. An order for all leaves out the health light, which would else show no health.
    /// </summary>
    static bool Means(ZylLEDDeviceIDMask groups, VirtualLED light) =>
        groups == ZylLEDDeviceIDMask.All ? light.LedID != ZylLEDDeviceIDMask.BloodStick : (groups & light.LedID) != 0;
}
