using System.Numerics;
using Engine;
using Wheelhouse.Bridge;

namespace Wheelhouse.Virtual;

/// <summary>The four plates of the hull, by the numbers under which they report hits.</summary>
public enum HullPlate { Back = 1, Front, Left, Right }

/// <summary>
/// The person beside the virtual robot, who turns its wheels, taps its plates and lays it on its sides when a procedure asks for it.
/// The application knows nothing of these hands.
/// </summary>
public sealed class HandsModule : RobotModule
{
    /// <summary>Metres above the floor at which the robot is held, enough for every side.</summary>
    const float Height = 0.25f;

    (Action Move, double Due)? request;

    /// <summary>Where the robot stood when it was picked up.</summary>
    (Vector3 Position, Quaternion Rotation)? origin;

    /// <summary>Off, they do nothing by themselves: each move has to be called for.</summary>
    public bool AreOn { get; set; } = true;

    public bool HoldRobot => origin is not null;

    internal event Action? WheelTurned;

    internal event Action<HullPlate>? PlateTapped;

    internal event Action<IMUCalibrationCurrSide>? Laid;

    public void TurnWheel() => WheelTurned?.Invoke();

    public void Tap(HullPlate plate) => PlateTapped?.Invoke(plate);

    /// <summary>Holds the robot with this side down. Laid on its wheels, it is let go.</summary>
    public void Lay(IMUCalibrationCurrSide side)
    {
        if (side == IMUCalibrationCurrSide.HORIZONTAL)
        {
            PutDown();
        }
        else
        {
            Lift();
            Body.Node.WorldRotation = origin!.Value.Rotation * Tilt(side);
        }
        Laid?.Invoke(side);
    }

    internal override void OnCreate() => Get<FaultsModule>().TipWarning.BlockWhile(() => HoldRobot);

    internal override void OnUpdate()
    {
        if (!AreOn || request is not var (move, due) || Scene.Time < due) return;
        request = null;
        move();
    }

    /// <summary>Asks for the next move, in place of one that is still due.</summary>
    internal void Request(float seconds, Action move) => request = (move, Scene.Time + seconds);

    /// <summary>A procedure is over: nothing more is asked, and the robot stands where it stood.</summary>
    internal void Finish()
    {
        request = null;
        PutDown();
    }

    /// <summary>Holds the robot with its wheels free. Held, it neither falls nor rights itself.</summary>
    internal void Lift()
    {
        if (HoldRobot) return;
        origin = (Body.Node.WorldPosition, Body.Node.WorldRotation);
        Body.Body.Velocity = default;
        Body.Body.AngularVelocity = default;
        Body.Body.Kinematic = true;
        Body.Node.WorldPosition += new Vector3(0, Height, 0);
    }

    void PutDown()
    {
        if (origin is not { } place) return;
        (Body.Node.WorldPosition, Body.Node.WorldRotation) = place;
        Body.Body.Kinematic = false;
        origin = null;
    }

    static Quaternion Tilt(IMUCalibrationCurrSide side) => side switch
    {
        IMUCalibrationCurrSide.FRONT => Node.Turned(90, 0),
        IMUCalibrationCurrSide.BACK => Node.Turned(-90, 0),
        IMUCalibrationCurrSide.LEFT => Node.Turned(0, 0, 90),
        _ => Node.Turned(0, 0, -90),
    };
}
