using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;

namespace Wheelhouse.Control;

/// <summary>Drives a simulated robot.</summary>
public sealed class UnRealController : IControl
{
    static readonly ZylRobotDeviceType[] devices = Enum.GetValues<ZylRobotDeviceType>();

    public static UnRealController? Instance => Application.Current.Part<Known<UnRealController>>().It;

    public override bool IsConnect => true;
    public override LinkMode GetLinkMode() => LinkMode.Station;
    public override GimbalAttitude GetGimbalAttitude() => default;
    public override IReadOnlyList<ZylRobotDeviceType> GetWorkingDeviceIDList() => devices;

    protected override void OnCreate() => IsSingle<UnRealController>();

    public override void AddListener(ZylKeys key, BaseEventMachine.OnEvent handler) { }
    public override void RemoveListener(ZylKeys key, BaseEventMachine.OnEvent handler) { }
    public override void GetAvailableValue(ZylKeys key, BaseEventMachine.OnEvent handler) { }
    public override void PullValue(ZylKeys key, BaseEventMachine.OnEvent handler) { }
    public override void SendPose(float lv, float lh, float rv, float rh, bool isLeftCtl, bool isRightCtl, ulong ctrlMode = 0, ulong reserved = 0) { }
    public override void SendFire(long id, int isFromRecorder = 0) { }
    public override void SendWaterGunFire(int times) { }
    public override void SendGimbalReset() { }
    public override void SendGimbalSpeedPose(int speed, int axis) { }
    public override void SendGimbalAnglePose(int angle, int axis, float duration) { }
    public override void SendStopGimbal() { }
    public override void SendUnderpanMove(float speedX, float speedY, float speedZ) { }
    public override void SendUnderpanStop() { }
    public override void SendCameraDigitalZoom(long zoom, bool isSmooth) { }
    public override void SendBattleBegin(int teamCount, int playerID) { }
    public override void SetRobotState(RobotState robotState) { }
    public override void SendKill() { }
    public override void SendRobotColor(Color color) { }
    public override void SendLEDColor(ZylLEDDeviceIDMask deviceID, ushort time, Color color) { }
    public override void SendLEDClose(ZylLEDDeviceIDMask deviceID) { }
    public override void SendLEDReset() { }
    public override void TakePhoto() { }
    public override void StartRecordVideo() { }
    public override void StopRecordVideo() { }
}
