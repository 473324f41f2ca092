/*
 * Turns requests from the event bus into calls on the robot's controller, and sends the robot's
 * encoding status back to the bus as AddressProgress. Everything is subscribed in start and
 * dropped in stop; the status has a subscription set of its own, so it can be renewed whenever the
 * page opens while the others stay. Lost connections, missing motors, mode changes and the closing
 * of the page become reports on MotorStep.
 */
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;
using static Wheelhouse.Maintenance.SystemGuidance;

namespace Wheelhouse.Maintenance;

/// <summary>Speaks with the robot for the page that assigns the motors, and tells the wizard how that went.</summary>
public sealed class SystemMotorAddress : ISystem
{
    const int TestWheelSpeed = 200;

    static readonly ZylRobotDeviceType[] motors =
        [ZylRobotDeviceType.ESC0, ZylRobotDeviceType.ESC1, ZylRobotDeviceType.ESC2, ZylRobotDeviceType.ESC3];

    readonly IControl mControl = ControllerFactory.Current;
    readonly Subscriptions mSubscriptions = new(ControllerFactory.Current), mStatus = new(ControllerFactory.Current);
    /// <summary>
    /// Kept between tests, because each message carries the speeds of all four wheels. If wheels 1
    /// and 2 run and 1 is released, the next message has 0 for the right front and still 200 for
    /// the left front.
    /// </summary>
    readonly ZylChassisWheelSpeedParamValue WheelSpeedParamValue = new();
    bool IsConnect, IsMotorAddresing;

    public static bool HasAllMotors(IEnumerable<ZylRobotDeviceType> devices) => motors.All(devices.Contains);

    public void start()
    {
        mSubscriptions.Robot(ZylVyrmekSystemConnection, OnConnection);
        mSubscriptions.Robot(ZylVyrmekSystemWorkingDevices, OnWorkingDevices);
        // Stopping is a value of its own: true goes out as 1, false as 2.
        mSubscriptions.Bus(MotorAddressEventID.SendAddressFlag, (bool starts) => mControl.SendEscEncodingFlag(starts ? 1 : 2));
        mSubscriptions.Bus(MotorAddressEventID.SendMotorTest, OnMotorTest);
        mSubscriptions.Bus(MotorAddressEventID.SendUnderpanControlMode, OnUnderpanControlMode);
        mSubscriptions.Bus(CommonEventID.Event_Guidance, OnGuidance);
        mSubscriptions.Bus(CommonEventID.Event_UIView_Open, OnViewOpen);
        mSubscriptions.Bus(CommonEventID.Event_UIView_Close, OnViewClose);
        ListenToStatus();
    }

    public void stop()
    {
        mSubscriptions.Dispose();
        mStatus.Dispose();
    }

    /// <summary>Listening anew brings the robot's last status at once, if it keeps one.</summary>
    void ListenToStatus()
    {
        // Disposing first keeps OnStatus from being registered twice, since this runs in start and
        // again at each opening of the page.
        mStatus.Dispose();
        mStatus.Robot(ZylVyrmekMainControllerEscEncodingStatus, OnStatus);
    }

    void OnStatus(ZylEscEncodingStatusParamValue value) => EventMachine.SendEvent(MotorAddressEventID.AddressProgress, value);

    void OnConnection(bool connected)
    {
        IsConnect = connected;
        if (connected) return;
        IsMotorAddresing = false;
        Report(MotorStep, StepState.failure);
    }

    void OnWorkingDevices(IEnumerable<ZylRobotDeviceType> devices)
    {
        // Missing motors count only while the robot is connected and the page isn't addressing
        // them; ESC0 to ESC2 without ESC3 is enough to report the step as executing.
        if (IsConnect && !IsMotorAddresing && !HasAllMotors(devices)) Report(MotorStep, StepState.executing);
    }

    void OnMotorTest(int wheel, bool runs)
    {
        int speed = runs ? TestWheelSpeed : 0;
        // Another number changes no speed, but the speeds as they stand are still sent.
        switch (wheel)
        {
            case 1: WheelSpeedParamValue.wheelSpeedRightFront = speed; break;
            case 2: WheelSpeedParamValue.wheelSpeedLeftFront = speed; break;
            case 3: WheelSpeedParamValue.wheelSpeedLeftRear = speed; break;
            case 4: WheelSpeedParamValue.wheelSpeedRightRear = speed; break;
        }
        mControl.SendMainControllerWheelSpeed(WheelSpeedParamValue);
        Debuger.Log("MotorAddress----->");
    }

    void OnUnderpanControlMode(int mode)
    {
        // The fresh speeds go out from the callback of the mode change, while success is reported
        // without waiting for it.
        mControl.SendUnderpanControlMode((ControlMode)mode, () => mControl.SendMainControllerWheelSpeed(new()));
        Report(MotorStep, StepState.success);
    }

    static void OnGuidance(string step)
    {
        if (step == MotorStep) CommonEvents.OpenView(ModuleType.MT_MotorAddress);
    }

    void OnViewOpen(ModuleType view)
    {
        if (view != ModuleType.MT_MotorAddress) return;
        IsMotorAddresing = GlobeValue.IsMotorAddressing = true;
        ListenToStatus();
    }

    void OnViewClose(ModuleType view)
    {
        if (view != ModuleType.MT_MotorAddress) return;
        IsMotorAddresing = GlobeValue.IsMotorAddressing = false;
        // Takes back the SDK mode that the page asks for when its addressing ends.
        mControl.SendUnderpanControlMode(ControlMode.FPV);
        Report(MotorStep, StepState.failure);
    }
}
