/*
 * Takes one pupil through a robot's upkeep in a fixed order: firmware, motors, calibration, then a
 * drive that shows the robot still works. CutDownload sits between the application and its local
 * services and breaks one firmware file, so the installation must resume to succeed. The virtual
 * robot's HandsModule does what a person would do with a real one, and the act follows by waiting
 * for states of the robot and the screen.
 */
using System.Numerics;
using Engine;
using Wheelhouse.Virtual;

namespace Wheelhouse.Workbench;

/// <summary>Updates the firmware although its download is cut, assigns the motors, calibrates, and drives afterwards.</summary>
sealed class CareAct : Act
{
    private protected override void Play(Classroom room)
    {
        var pupil = room.Add();
        // Cuts one of the files 0 to 3 after at least 0.2 and less than 0.8 of its bytes; a draw
        // of 0.5 cuts a file of 1000 bytes at 500.
        var line = new CutDownload(file: room.Random.Next(4), fraction: 0.2 + 0.6 * room.Random.NextDouble());
        // Set before the first start, so that the handler is in place when the program is
        // connected to its services.
        pupil.Line = services =>
        {
            line.InnerHandler = services;
            return line;
        };
        PupilSteps.FirstStart(pupil);
        pupil.InstallFirmware();
        // Both values are null until they happen, and null > 0 is false, so the check also fails
        // when no cut took place.
        pupil.Check(line.CutAt > 0 && line.ResumedAt == line.CutAt, $"a download cut at byte {line.CutAt} goes on at {line.ResumedAt}");

        pupil.OpenSettings("System");
        AssignMotors(pupil);
        Calibrate(pupil);
        pupil.Click("ViewSetting/Back");
        pupil.EnterCockpit();
        pupil.CheckTopSpeed(1.5f);
    }

    /// <summary>The robot's hands turn the wheels. Then each wheel's button must run that wheel alone.</summary>
    static void AssignMotors(Pupil pupil)
    {
        // In the order of the motor buttons: motor 1 belongs to the Y component and motor 2 to X,
        // not the other way round.
        Vector4[] wheels = [Vector4.UnitY, Vector4.UnitX, Vector4.UnitZ, Vector4.UnitW];
        pupil.Click("ToolsNode/Buttons/Motors", "Step0/OkButton");
        pupil.Until(() => pupil.Robot.Get<HandsModule>().HoldRobot);
        pupil.Until(() => pupil.Sees("Stage2/RobotImage"));
        pupil.Use.Seconds(1);
        foreach (var (i, wheel) in wheels.Index())
        {
            pupil.Use.Press($"Stage2/RobotImage/Motor{i + 1}", InputState.Mouse);
            pupil.Use.Seconds(0.8f);
            // Exact equality also demands that the other three stand still: for motor 1 the speeds
            // must be (0, 200, 0, 0).
            pupil.Check(pupil.Robot.Get<MotorAddressModule>().WheelSpeeds == 200 * wheel, $"motor {i + 1} runs its wheel");
            // The mark is awaited with the button still held; releasing comes after it, before the
            // next motor's turn.
            pupil.Until(() => pupil.Sees($"Stage2/RobotImage/Motor{i + 1}/OkImage"));
            pupil.Use.Release(InputState.Mouse);
        }
        pupil.Click("Stage2/OkButton");
    }

    /// <summary>The hands lay the robot on its nose, its left, its tail and its right.</summary>
    static void Calibrate(Pupil pupil)
    {
        var robot = pupil.Robot.Body.Node;
        pupil.Click("ToolsNode/Buttons/Calibrate", "Start/StartButton");
        // Forward.Y is the height of the nose's direction: -1 points straight down, and 0.9 allows
        // about 26 degrees of tilt. The four waits must keep the order in which the hands turn the
        // robot, or one would wait for a pose already gone.
        pupil.Until(() => robot.Forward.Y < -0.9f);
        pupil.Until(() => robot.Right.Y > 0.9f);
        pupil.Until(() => robot.Forward.Y > 0.9f);
        pupil.Until(() => robot.Right.Y < -0.9f);
        pupil.Confirm("calibrate_popup_result_suc_desc", seconds: 20);
        pupil.Check(!pupil.Robot.Get<HandsModule>().HoldRobot);
    }
}
