using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;
using static Wheelhouse.Frame.CommonEventID;

namespace Wheelhouse.Cockpit;

/// <summary>
/// Tells the robot in each frame whether to fire; in safe mode no beads are fired upwards, where faces are.
/// It hides while the controls or the gun are locked.
/// </summary>
public sealed class K7_Fire : SceneSingleton<K7_Fire>
{
    /// <summary>Degrees up to which beads may be fired in safe mode.</summary>
    const float SafePitch = 10;

    const double ToastSeconds = 1;

    [At("LeftFire")] readonly Node left = null!;
    [At("RightFire")] readonly Node right = null!;
    readonly IDataNode safeMode = SettingManager.GetSettingData("Control", "SafeMode")!;
    IControl controller = null!;
    IDataNode gun = null!;
    InputDevice device = null!;
    LockCounter locks = null!;
    FireInputs inputs = null!;
    bool safeLock;
    double nextToast;

    public enum Mode { SinglePlayer, Battle, Lab }

    /// <summary>Whose rules say which gun is used.</summary>
    public Mode Rules { get; set; }

    /// <summary>Asked in each frame in place of the control device, by a page that brings its own way to fire.</summary>
    public Func<bool>? OwnTrigger { get; set; }

    /// <summary>In degrees, as the robot told it last.</summary>
    public float GimbalPitch { get; private set; }

    /// <summary>Whether the robot heeds the order to fire.</summary>
    public bool FireEnalbe
    {
        set
        {
            if (!value)
            {
                inputs.Release();
                controller.SendFire(0);
            }
            controller.SendFunctionEnable(ZylQxEnableFunctionType.GunControl, value);
        }
    }

    bool FiresBeads => gun.GetValue<int>() == (int)ZylGunType.WaterGun;

    protected override void OnCreate()
    {
        (controller, device) = (ControllerFactory.Current, InputDevice.Instance!);
        gun = ConfigurationManager.GetSettingData(
            Rules == Mode.Battle ? "MultiPlayerConfigurationData" : "SinglePlayerConfigurationData", "JudgeConfiguration", "Gun", "value")!;
        inputs = new(device, this, left, right);
        locks = new(free => Node.Active = free, Event_RobotLockControl, Event_RobotLockGun);
        device.Released += inputs.Release;
        this.Watch(gun, SetGunType);
        this.Watch(safeMode, SetSafeMode);
        this.Bus(Event_RobotIsConnect, OnRobotConnect);
        this.Robot(ZylGimbalAttitude, OnGimbalUpdate);
        this.Bus(Event_RobotFire, OnShot);
        SetGunType(Rules == Mode.Lab ? (int)ZylGunType.WaterGun : gun.GetValue<int>());
        SetSafeMode(null);
    }

    protected override void OnEnable() => (FireEnalbe, nextToast) = (true, 0);

    protected override void OnLateUpdate(float seconds)
    {
        if (safeLock != (GimbalPitch > SafePitch && safeMode.GetValue<bool>() && FiresBeads))
        {
            safeLock = !safeLock;
            Scene.PlaySound(safeLock ? "safety_on" : "safety_off");
            EventMachine.SendEvent(ElementEventID.Event_SafeModeLock, safeLock);
        }
        bool wanted = OwnTrigger?.Invoke() ?? inputs.Step();
        controller.SendFire(wanted && !safeLock ? 1 : 0);
        if (wanted && safeLock && Scene.Time >= nextToast) CreateToast();
    }

    protected override void OnDisable() => FireEnalbe = false;

    protected override void OnDestroy()
    {
        device.Released -= inputs.Release;
        locks.Dispose();
    }

    void SetGunType(object? type)
    {
        foreach (var button in (Node[])[left, right]) button.Get<States>()!.Set("infrared", (int)type! != (int)ZylGunType.WaterGun);
    }

    /// <summary>A gimbal that stands still tells nothing by itself.</summary>
    void SetSafeMode(object? on) => controller.PullValue(ZylGimbalAttitude, OnGimbalUpdate);

    void OnGimbalUpdate(float pitch) => GimbalPitch = pitch;

    void OnRobotConnect(bool connected)
    {
        if (connected) FireEnalbe = Node.Active;
        else GimbalPitch = 0;
    }

    void OnShot() => Scene.PlaySound(FiresBeads ? "shot" : "infrared");

    void CreateToast()
    {
        nextToast = Scene.Time + ToastSeconds;
        Toast.MakeMessage(Languages.GetTextByKey("fpv_fire_safemode_toast"), ToastSheme.Warning);
    }
}
