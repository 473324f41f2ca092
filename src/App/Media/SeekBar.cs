/*
 * Moves the slider by five seconds for each left or right command, and returns false for other
 * commands to show that it hasn't used them.
 */
using Engine;

namespace Wheelhouse.Media;

/// <summary>The slider of a video, in seconds.</summary>
public sealed class SeekBar : Slider
{
    const float KeyStep = 5;

    public override bool Take(Command command)
    {
        if (command is not (Command.Left or Command.Right)) return false;
        Value += command == Command.Left ? -KeyStep : KeyStep;
        return true;
    }
}
