using System.Numerics;
using Engine;

namespace Wheelhouse.Frame;

/// <summary>Lets keyboard and gamepad scroll through a text below it. At either end the focus moves on.</summary>
public sealed class ScrollKeys : Widget
{
    const float Step = 112;

    /// <summary>Shows nothing under a pointer, since there is nothing to press here.</summary>
    public override void HoverBegin() { }

    public override bool Take(Command command)
    {
        if (command is not (Command.Up or Command.Down)) return false;
        var view = Node.GetAll<ScrollRect>().First();
        var before = view.Offset;
        view.Offset += new Vector2(0, command == Command.Down ? Step : -Step);
        return view.Offset != before;
    }
}
