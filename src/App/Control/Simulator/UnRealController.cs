/*
 * Connects the app's orders to a VirtualRobot found by name in the scene. CreateConnect starts a
 * search that may load an arena first and then looks again and again until the robot turns up;
 * from then on orders are passed to it, some after a change of units or signs. They reach it
 * through GetVirtualRobot, so they do nothing before a robot is found or after it is destroyed.
 * Driving at a given speed, searching and taking photos run as tasks over several frames.
 */
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Control;

/// <summary>Drives a simulated robot. As long as it has none, orders lead nowhere.</summary>
public sealed partial class UnRealController : IControl
{
    const LinkMode mLinkMode = LinkMode.Station;

    /// <summary>
    /// May still point to a robot that was destroyed, so read it through GetVirtualRobot.
    /// </summary>
    VirtualRobot? mRobot;
    /// <summary>
    /// At most one search and one drive are kept here; a new one stops the one before it, or both
    /// would go on giving orders.
    /// </summary>
    FrameTask? search, mDrive;
    SceneLoad? mLoad;
    Work? mSaving;

    public static UnRealController? Instance => Application.Current.Part<InstanceSlot<UnRealController>>().It;

    /// <summary>The robot that is driven; null while there is none.</summary>
    public VirtualRobot? GetVirtualRobot() => mRobot is { Destroyed: false } ? mRobot : null;

    /// <summary>
    /// False only while a search is running and no living robot is held. It is therefore true
    /// before the first CreateConnect, and stays true during a search for another robot as long as
    /// the old one lives.
    /// </summary>
    public override bool IsConnect => GetVirtualRobot() is not null || search is not { Done: false };
    public override LinkMode GetLinkMode() => mLinkMode;
    public override GimbalAttitude GetGimbalAttitude() => GetVirtualRobot()?.Machine.Attitude ?? default;
    public override IReadOnlyList<ZylRobotDeviceType> GetWorkingDeviceIDList() => WorkingDeviceList = Enum.GetValues<ZylRobotDeviceType>();

    protected override void OnCreate() => IsSingle<UnRealController>();

    /// <summary>Looks for the simulated robot of a name. The robot that is driven stays until the other one is found.</summary>
    public override void CreateConnect(string search, string scene)
    {
        // The earlier search has to end first, or it could find its own robot later and take the
        // place of the one asked for now.
        this.search?.Stop();
        mLoad?.Cancel();
        this.search = Run(Connect(search, scene));
    }

    /// <summary>
    /// Ends once a robot with exactly this node name exists. With the scene "none" nothing is
    /// loaded and only the robots already there, or added later, are looked at.
    /// </summary>
    IEnumerator<Wait> Connect(string search, string scene)
    {
        // A second arena would stand where the first one does
        if (scene != "none" && Scene.Root.Find(scene) is null)
        {
            mLoad = Scene.Load(scene, add: true);
            yield return Wait.For(mLoad);
        }
        while (true)
        {
            foreach (var found in Scene.All<VirtualRobot>())
            {
                if (found.Node.Name != search) continue;
                // The old robot's aim goes off before the new one's comes on. In this order it
                // also ends up on when both are the same robot.
                GetVirtualRobot()?.Machine.ShowsAim = false;
                mRobot = found;
                mRobot.IsControlSelf = false;
                mRobot.Machine.ShowsAim = true;
                Debuger.Log($"{search} Robot Connecting!");
                yield break;
            }
            // Tries ten times a second without a time limit; only success or another CreateConnect
            // ends it.
            yield return Wait.Seconds(0.1f);
        }
    }

    /// <summary>
    /// Handlers are kept by the robot, not here. With no robot the call adds nothing, and handlers
    /// do not move along when another robot is connected. The owner is not used.
    /// </summary>
    public override void AddListener(ZylKeys key, Delegate handler, object? owner = null) =>
        GetVirtualRobot()?.Listener.Add(key, handler);
    public override void RemoveListener(ZylKeys key, Delegate handler, object? owner = null) =>
        GetVirtualRobot()?.Listener.Remove(key, handler);

    /// <summary>
    /// Answers at once, inside the call, from the robot's present values. For other keys, or
    /// without a robot, the handler is not called.
    /// </summary>
    public override void GetAvailableValue(ZylKeys key, BaseEventMachine.OnEvent handler)
    {
        if (GetVirtualRobot() is not { } robot) return;
        if (key == ZylVyrmekSystemCurrentHP) handler([robot.HP]);
        else if (key == ZylVyrmekSystemTotalHP) handler([robot.MaxHP]);
    }

    public override void PullValue(ZylKeys key, BaseEventMachine.OnEvent handler)
    {
        if (key == ZylVyrmekSystemGameColorConfig && GetVirtualRobot() is { } robot) handler([robot.LEDColor]);
    }

    /// <summary>
    /// Ignored controls send nothing at all, so the last order stands, whereas a control lock sends
    /// zeros and so brings the robot to rest.
    /// </summary>
    public override void SendPose(
        float lv, float lh, float rv, float rh, bool isLeftCtl, bool isRightCtl, ulong ctrlMode = 0, ulong reserved = 0)
    {
        if (IgnoresControls) return;
        if (ControlLock)
        {
            lv = 0;
            lh = 0;
            rv = 0;
            rh = 0;
        }
        // The factors are undone by VirtualRobot.Move: a rounded 0.5 on each way becomes 50, -25,
        // -5 and -5, and Move turns these back into 0.5 forward, right, up and turn.
        GetVirtualRobot()?.Move(Coarse(lv) * 100, Coarse(lh) * -50, Coarse(rv) * -10, Coarse(rh) * -10, UnderpanMode.UnderpanModeYawFollow);
    }

    /// <summary>
    /// Rounds one way of a stick to the steps that a real robot gets, so that both drive alike; what goes beyond a stick's reach is left as
    /// it is.
    /// </summary>
    static float Coarse(float stick) => Math.Abs(stick) > 1 ? stick : StickPacket.Round(stick);

    /// <summary>
    /// A lock sends 0, which VirtualRobot.Fire takes as not firing, so a burst held down ends when
    /// controls are locked.
    /// </summary>
    public override void SendFire(long id, int isFromRecorder = 0) => GetVirtualRobot()?.Fire(ControlLock || IgnoresControls ? 0 : (int)id);

    public override void SendWaterGunFire(int times) => GetVirtualRobot()?.Machine.Burst(times);

    public override void SendGimbalReset() => GetVirtualRobot()?.ResetGimbal();
    /// <summary>
    /// Turns without an end, until another gimbal order or SendStopGimbal.
    /// </summary>
    public override void SendGimbalSpeedPose(int speed, int axis) => Turn(speed, axis, float.PositiveInfinity);
    public override void SendGimbalAnglePose(int angle, int axis, float duration)
    {
        // An angle of 90 over 2 seconds becomes a speed of 45 for 2 seconds. A duration of zero or
        // less is left out, as it would give no usable speed.
        if (duration > 0) Turn(angle / duration, axis, duration);
    }
    public override void SendStopGimbal() => GetVirtualRobot()?.StopGimbal();

    /// <summary>
    /// Axis 0 puts the speed first and axis 1 second; any other axis gives zero for both.
    /// </summary>
    void Turn(float speed, int axis, float seconds) =>
        GetVirtualRobot()?.Machine.TurnGimbal(axis == 0 ? speed : 0, axis == 1 ? speed : 0, seconds);

    public override void SendUnderpanControlMode(ControlMode mode, Action? callback = null) =>
        Debuger.Log("SendUnderpanControlMode in UnrealController");

    public override void SendUnderpanMove(float speedX, float speedY, float speedZ)
    {
        mDrive?.Stop();
        mDrive = Run(Drive(speedX, speedY, speedZ));
    }

    /// <summary>
    /// Repeats the order in each frame, so that skills which change what Move does take hold and
    /// let go during a long drive. Ends by itself when the robot is gone. Through the signs here
    /// and in Move the machine gets speedX, speedY and -speedZ.
    /// </summary>
    IEnumerator<Wait> Drive(float speedX, float speedY, float speedZ)
    {
        while (GetVirtualRobot() is { } robot)
        {
            robot.Move(speedX, -speedY, 0, speedZ, UnderpanMode.UnderpanModeAngularVelocity);
            yield return Wait.Frame;
        }
    }

    public override void SendUnderpanStop()
    {
        // The task has to stop first, or it would set the robot moving again in the next frame.
        mDrive?.Stop();
        GetVirtualRobot()?.StopUnderpan();
    }

    public override void SendCameraDigitalZoom(long zoom, bool isSmooth)
    {
        Debuger.Log($"Camera Digital Zoom : [{zoom}]");
        GetVirtualRobot()?.SendCameraDigitalZoom(zoom, isSmooth);
    }

    public override void SendBattleBegin(int teamCount, int playerID)
    {
        Debuger.Log($"ZylVyrmekSystemGameRoleConfig:[{playerID}]\tTeamNUM:[{teamCount}]");
        GetVirtualRobot()?.BattleBegin(teamCount, playerID);
    }

    public override void SendBattleEnd(int result) => Debuger.Log("not implement");
    public override void SetRobotState(RobotState robotState) => SetHealth(1);
    public override void SendKill() => SetHealth(0);

    /// <summary>
    /// Sets health to a share of the maximum, 1 for full and 0 for none. It goes through the HP
    /// setter, so listeners hear of it and the lights of health follow.
    /// </summary>
    void SetHealth(float part)
    {
        if (GetVirtualRobot() is { } robot) robot.HP = robot.MaxHP * part;
    }

    public override void SendRobotColor(Color color) => GetVirtualRobot()?.SendRobotColor(color);
    public override void SendLEDColor(ZylLEDDeviceIDMask deviceID, ushort time, Color color) =>
        GetVirtualRobot()?.SendLEDColor(deviceID, time, color);
    public override void SendLEDClose(ZylLEDDeviceIDMask deviceID) => GetVirtualRobot()?.SendLEDClose(deviceID);
    public override void SendLEDReset() => GetVirtualRobot()?.SendLEDReset();

    public override void TakePhoto()
    {
        Debuger.Log("拍照");
        Run(Shoot());
    }

    /// <summary>Saves what the simulated camera sees as a photo, once the picture of this frame is drawn.</summary>
    IEnumerator<Wait> Shoot()
    {
        yield return Wait.EndOfFrame;
        // Without a camera, or with one that has no picture, no photo is made.
        if (VirtualCamera.Instance?.Camera.Target is not { } target) yield break;
        var photo = Bitmap.Of(target);
        string folder = Path.Combine(Common.GetPersistentDataPath, "Media");
        while (mSaving is { Done: false }) yield return Wait.Frame;
        // The picture is taken before the wait for an earlier save, so it shows the moment of the
        // order. Waiting keeps two saves from writing to the album at once. Only a save without an
        // error sends the event that a thumbnail is there.
        mSaving = Scene.Work(() => new AlbumWriter(folder, Path.Combine(folder, "Thumb")).AddPhoto(photo), static work =>
        {
            if (work.Error is { } error) Debuger.LogError($"保存图片失败 {error.Message}");
            else EventMachine.SendEvent(CommonEventID.Event_FetchThumbnailSuceed);
        });
    }

    // A simulated robot has no videos
    public override void StartRecordVideo() => Debuger.Log("开始录像");
    public override void StopRecordVideo() => Debuger.Log("结束录像");
}
