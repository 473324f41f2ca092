using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;
using static Wheelhouse.Frame.CommonEventID;

namespace Wheelhouse.Cockpit;

/// <summary>
/// The cockpit's trigger: it tells the robot in each frame whether to fire. What the user does to fire is read in
/// "K7_Fire.Inputs.cs". In safe mode no beads are fired upwards, where faces are. It hides while the controls or the gun are locked.
/// </summary>
public sealed partial class K7_Fire : SceneSingleton<K7_Fire>
{
    /// <summary>Degrees up to which beads may be fired in safe mode.</summary>
    const float SafePitch = 10;

    const double ToastSeconds = 1;

    [At("LeftFire")] readonly Node mLeftButton = null!;
    [At("RightFire")] readonly Node mRightButton = null!;
    IControl mController = null!;
    GameRule<ZylGunType> mGuntype = null!;
    InputDevice mDevice = null!;
    LockCounter mLocks = null!;

    /// <summary>Whether safe mode holds the fire at the moment.</summary>
    bool mSafeLock;

    /// <summary>When the user may be told again that safe mode holds the fire.</summary>
    double mNextToast;

    public enum Mode { SinglePlayer, Battle, Lab }

    /// <summary>The mode whose rules say which gun is used.</summary>
    public Mode mMode { get; set; }

    /// <summary>Asked in each frame in place of the control device, by a page that brings its own way to fire.</summary>
    public Func<bool>? OwnTrigger { get; set; }

    /// <summary>The gimbal's pitch in degrees, as the robot told it last.</summary>
    public float GimbalPitch { get; private set; }

    /// <summary>Whether the robot heeds the order to fire.</summary>
    public bool FireEnalbe
    {
        set
        {
            if (!value)
            {
                ReleaseInputs();
                mController.SendFire(0);
            }
            mController.SendFunctionEnable(ZylQxEnableFunctionType.GunControl, value);
        }
    }

    bool ToastLock => Scene.Time < mNextToast;

    bool FiresBeads => mGuntype.Value == ZylGunType.WaterGun;

    protected override void OnCreate()
    {
        mController = ControllerFactory.Current;
        mDevice = InputDevice.Instance!;
        mGuntype = (mMode == Mode.Battle ? GameRules.Match : GameRules.Alone).Gun;
        ListenToInputs();
        mLocks = new(free => Node.Active = free, Event_RobotLockControl, Event_RobotLockGun);
        mDevice.Released += ReleaseInputs;
        this.Watch(mGuntype, SetGunType);
        this.Watch(UserSettings.SafeMode, _ => AskPitch());
        this.Bus(Event_RobotIsConnect, OnRobotConnect);
        this.Robot(ZylGimbalAttitude, OnGimbalUpdate);
        this.Bus(Event_RobotFire, OnShot);
        SetGunType(mMode == Mode.Lab ? ZylGunType.WaterGun : mGuntype.Value);
        AskPitch();
    }

    protected override void OnEnable()
    {
        FireEnalbe = true;
        mNextToast = 0;
    }

    /// <summary>Tells the robot in each frame whether to fire: here a press becomes a shot.</summary>
    protected override void OnLateUpdate(float seconds)
    {
        UpdateSafeLock();
        bool wantsToFire = OwnTrigger is null ? ReadInputs() : OwnTrigger();
        bool fires = wantsToFire && !mSafeLock;
        mController.SendFire(fires ? 1 : 0);
        if (wantsToFire && mSafeLock && !ToastLock) CreateToast();
    }

    protected override void OnDisable() => FireEnalbe = false;

    protected override void OnDestroy()
    {
        mDevice.Released -= ReleaseInputs;
        mStateMachine.ChangeState(State.None);
        mLocks.Dispose();
    }

    /// <summary>The lock closes when beads would fly at faces, and opens when they no longer would.</summary>
    void UpdateSafeLock()
    {
        bool locks = UserSettings.SafeMode.Value && FiresBeads && GimbalPitch > SafePitch;
        if (locks == mSafeLock) return;
        mSafeLock = locks;
        Scene.PlaySound(locks ? "safety_on" : "safety_off");
        EventMachine.SendEvent(ElementEventID.Event_SafeModeLock, locks);
    }

    void SetGunType(ZylGunType type)
    {
        foreach (var button in (Node[])[mLeftButton, mRightButton])
            button.Get<States>()!.Set("infrared", type != ZylGunType.WaterGun);
    }

    /// <summary>Asks the robot for the gimbal's pitch, since a gimbal that stands still tells nothing by itself.</summary>
    void AskPitch() => mController.PullValue(ZylGimbalAttitude, OnGimbalUpdate);

    void OnGimbalUpdate(float pitch) => GimbalPitch = pitch;

    void OnRobotConnect(bool connected)
    {
        if (connected) FireEnalbe = Node.Active;
        else GimbalPitch = 0;
    }

    void OnShot() => Scene.PlaySound(FiresBeads ? "shot" : "infrared");

    void CreateToast()
    {
        mNextToast = Scene.Time + ToastSeconds;
        Toast.Tell("fpv_fire_safemode_toast", ToastSheme.Warning);
    }
}
