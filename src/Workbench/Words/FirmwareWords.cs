/*
 * Lets a script change the virtual robot's firmware version or order a mishap, by handing each
 * word's argument to the robot module concerned.
 */
using Wheelhouse.Virtual;

namespace Wheelhouse.Workbench;

/// <summary>Words for the virtual robot's firmware and its bad days.</summary>
sealed class FirmwareWords : IWordList
{
    public IEnumerable<Word> Words(Script script)
    {
        // The robot is fixed when the list is built, but its modules are looked up at each use.
        var robot = Steps.Robot;
        return
        [
            new("robot firmware VERSION", "gives the robot another version, any text, and links anew",
                (string version) => robot.Get<FirmwareModule>().Flash(version)),
            new("robot fail WHAT", "the next transfer, install, gamepad, chassis or gimbal fails; away: no link after the next upgrade",
                (Mishap mishap) => robot.Get<MishapsModule>().Order(mishap)),
        ];
    }
}
