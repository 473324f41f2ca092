using Engine;
using Wheelhouse.World;

namespace Wheelhouse.Shell;

/// <summary>Everything that the robot in the menu can show, one after the other; between the shows it stands as always.</summary>
static class RobotTimeline
{
    /// <summary>Groups of lights: on the ends and on the sides of the hull.</summary>
    const int Ends = 1 + 2, Sides = 4 + 8;

    /// <summary>What is reached at which second.</summary>
    static readonly (float At, RobotGesture Gesture)[] course =
    [
        // Hello, you!
        (0, default), (0.5f, new(Look: 1)),
        (0.75f, new(Look: 1, Nod: 15)), (1, new(Look: 1, Nod: -4)), (1.25f, new(Look: 1, Nod: 12)), (1.55f, new(Look: 1)),
        (1.9f, new(Look: 1)), (2, new(Look: 1, Sleep: 1)), (2.1f, new(Look: 1)), (2.4f, new(Look: 1)), (3, default),

        // Was there something?
        (4.17f, default), (4.5f, new(Aside: -45)), (4.9f, new(Aside: -48, Nod: 6)),
        (5.5f, new(Aside: 50, Nod: -4)), (5.9f, new(Aside: 54, Nod: -12)), (6.2f, new(Aside: 54, Nod: -12)), (7, default),

        // A dance on the spot
        (8, default), (8.4f, new(Look: 1)),
        (8.6f, new(Turn: 12, Hop: 0.014f, Look: 1, Nod: 5, Dark: Ends)), (8.8f, new(Turn: 24, Look: 1, Dark: Sides)),
        (9, new(Hop: 0.014f, Look: 1, Nod: -5, Dark: Sides)), (9.2f, new(Turn: -24, Look: 1, Dark: Ends)),
        (9.4f, new(Hop: 0.014f, Look: 1, Nod: 5, Dark: Ends)), (9.6f, new(Turn: 24, Look: 1, Dark: Sides)),
        (9.8f, new(Hop: 0.014f, Look: 1, Nod: -5, Dark: Sides)), (10, new(Turn: -24, Look: 1)),
        (11.6f, new(Turn: 360, Look: 1)), (11.8f, new(Turn: 360, Look: 1, Nod: 14)), (12, new(Turn: 360, Look: 1)), (12.5f, new(Turn: 360)),

        // Aye, aye
        (13, default), (13.4f, new(Look: 1)), (13.75f, new(Look: 1, Nod: -5, Salute: 38)), (14.1f, new(Look: 1, Nod: -5, Salute: 36)),
        (14.2f, new(Look: 1, Nod: -5, Salute: 36, Sleep: 1)), (14.3f, new(Look: 1, Nod: -5, Salute: 36)),
        (14.7f, new(Look: 1, Nod: -5, Salute: 36)), (15, new(Look: 1)), (15.5f, default),

        // Boop
        (18, default), (18.1f, new(Nod: 13, Sleep: 1)), (18.2f, new(Nod: 10, Sleep: 1)), (18.3f, default),
    ];

    public static RobotGesture At(float time)
    {
        int next = 1;
        while (next < course.Length - 1 && course[next].At <= time) next++;
        var (from, to) = (course[next - 1], course[next]);
        return RobotGesture.Between(from.Gesture, to.Gesture, Eases.SineInOut(Math.Clamp((time - from.At) / (to.At - from.At), 0, 1)));
    }
}
