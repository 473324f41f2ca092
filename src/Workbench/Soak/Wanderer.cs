using System.Numerics;
using Engine;
using Wheelhouse.Virtual;
using Wheelhouse.World;

namespace Wheelhouse.Workbench;

/// <summary>
/// Drives about the arena by keys and mouse as people do: where the way ends it backs off, steps aside or turns. A robot that gets nowhere
/// for all that is jammed.
/// </summary>
sealed class Wanderer(Headless use, VirtualDevice robot)
{
    static readonly Key[] ways = [Key.W, Key.W, Key.W, Key.S, Key.A, Key.D];

    /// <summary>Metres that count as getting on, and seconds without that after which the way ends, or the robot is jammed.</summary>
    const float Progress = 0.15f, WayEnds = 0.8f, Jammed = 15;

    /// <summary>Units of the mouse in a frame: about a quarter turn in half a second.</summary>
    const float Turn = 20;

    readonly Random random = use.Scene.Random;
    readonly InputState input = use.Scene.Input;

    /// <summary>How often a robot was jammed.</summary>
    public int Jams { get; private set; }

    Vector3 Place => robot.Body.Node.WorldPosition;

    public void Drive(float seconds)
    {
        var way = Key.W;
        var last = Place;
        float turn = 0, tried = 0, sinceChoice = 0;
        input.Press(way);
        for (float time = 0; time < seconds; time += Scene.FrameSeconds)
        {
            tried += Scene.FrameSeconds;
            sinceChoice += Scene.FrameSeconds;
            if (Vector3.Distance(last, Place) > Progress)
            {
                last = Place;
                tried = 0;
            }
            if (tried > Jammed)
            {
                Jams++;
                Console.Error.WriteLine($"jammed at {Place}");
                robot.Body.PlaceAt(ArenaPlan.Alone);
                tried = 0;
            }
            bool ends = tried > WayEnds && sinceChoice > WayEnds;
            if (ends || random.OneIn(120))
            {
                input.Release(way);
                way = random.Pick(ways);
                input.Press(way);
                turn = ends || random.OneIn(2) ? random.Pick(-Turn, 0, Turn) : 0;
                sinceChoice = 0;
            }
            if (sinceChoice < 0.6f) input.Turn(new(turn, 0));
            use.Run();
        }
        input.Release(way);
    }
}
