/*
 * Gives a script control over the virtual robot's hands, either working by themselves or making
 * one move at a time, by passing each word on to the robot's HandsModule.
 */
using Wheelhouse.Bridge;
using Wheelhouse.Virtual;

namespace Wheelhouse.Workbench;

/// <summary>Words for the hands that help the virtual robot through addressing and calibration.</summary>
sealed class CareWords : IWordList
{
    public IEnumerable<Word> Words(Script script)
    {
        // Looked up once, when the list is built, so the words keep to this module and the robot
        // must exist by then.
        var hands = Steps.Robot.Get<HandsModule>();
        return
        [
            new("robot hands ON", "on or off: its hands turn, tap and lay it down by themselves", (bool on) => { hands.AreOn = on; }),
            new("robot turn", "turns the wheel that motor addressing waits for", () => hands.TurnWheel()),
            new("robot tap PLATE", "taps the left, front, right or back plate", (HullPlate plate) => hands.Tap(plate)),
            new("robot lay SIDE", "lays it down: horizontal, front, left, back or right", (IMUCalibrationCurrSide side) => hands.Lay(side)),
        ];
    }
}
