/*
 * Takes a block program and a Python program through the lab's editor to the robot, then runs one
 * of them again as the skill. LabUser and RunSkill start the programs, while CheckDeeds compares
 * the robot's place and shot count before and after each run.
 */
using System.Numerics;

namespace Wheelhouse.Workbench;

/// <summary>Builds a block program and types a Python one, runs both, makes one the skill and starts that in the cockpit.</summary>
sealed class ProgramAct : Act
{
    private protected override void Play(Classroom room)
    {
        var pupil = room.Add();
        PupilSteps.FirstStart(pupil);
        var lab = new LabUser(pupil);

        lab.BuildBlocks(("chassis", "robot_drive"), ("blaster", "robot_fire"));
        CheckDeeds(pupil, lab.Run, forward: 1, shots: 1);
        lab.CloseEditor();

        // Next excludes its upper bound, so shots is 2 to 4 and never the block program's 1, which
        // lets the last check tell the two programs apart.
        int shots = room.Random.Next(2, 5), factor = room.Random.Next(100, 1000);
        lab.TypePython($"shots = {shots} ", "robot.drive(-0.5)", "robot.fire(shots)", $"print(shots * {factor})");
        CheckDeeds(pupil, lab.Run, forward: -0.5f, shots);
        lab.Web.Find("@lines", $"{shots * factor}");
        lab.CloseEditor();

        bool isPython = room.Pick(true, false);
        // The list still shows Python after that editor closes, so only blocks need a switch.
        if (!isPython) lab.ShowList("blocks");
        lab.MakeFirstProgramTheSkill();
        lab.Leave();
        pupil.EnterCockpit();
        CheckDeeds(pupil, pupil.RunSkill, forward: isPython ? -0.5f : 1, isPython ? shots : 1);
    }

    /// <param name="forward">Metres.</param>
    static void CheckDeeds(Pupil pupil, Action run, float forward, int shots)
    {
        // The goal is fixed before the run, from where the robot stands and faces; a negative
        // distance puts it behind.
        var (goal, fired) = (pupil.Place() + forward * pupil.Robot.Body.Node.Forward, pupil.Shots);
        run();
        pupil.CheckNear(Vector3.Distance(pupil.Place(), goal), 0, 0.05f);
        pupil.CheckNear(pupil.Shots - fired, shots, 0);
    }
}
