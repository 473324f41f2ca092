using System.Numerics;

namespace Wheelhouse.Virtual;

/// <summary>The places that figures walk to, one after the other and round again.</summary>
static class Tours
{
    static readonly Vector2[] rightHalf = [new(2.4f, -3.4f), new(3.05f, -2.1f), new(2.95f, -0.4f), new(3.5f, 1.15f), new(2.4f, 3.4f),
        new(1.3f, 4.6f), new(-0.9f, 4.9f)];

    /// <summary>Left and right of the platform, in view of the single player's start, so that there is time to choose.</summary>
    public static readonly Vector2[] Left = [new(-1.35f, 0.45f), new(-2.1f, 0.1f), new(-1.35f, 1.4f)];
    public static readonly Vector2[] Right = [new(1.85f, -0.15f), new(2.35f, 0.4f), new(1.35f, -0.35f)];

    /// <summary>Round the whole arena, with no bend so sharp that a figure would come back toward the robot behind it.</summary>
    static readonly Vector2[] round = [.. rightHalf, .. rightHalf.Select(place => -place)];

    /// <summary>The round, begun at the nearest place and in the direction that lead away from the robot.</summary>
    public static Vector2[] Leading(Vector2 figure, Vector2 robot)
    {
        float gap = Vector2.Distance(figure, robot);
        int first = Enumerable.Range(0, round.Length)
            .MinBy(i => Vector2.Distance(round[i], figure) + 3 * Math.Max(0, gap + 0.5f - Vector2.Distance(round[i], robot)));
        int direction = Vector2.Distance(At(first + 1), robot) > Vector2.Distance(At(first - 1), robot) ? 1 : -1;
        return [.. Enumerable.Range(0, round.Length).Select(i => At(first + direction * i))];
    }

    static Vector2 At(int i) => round[(i + round.Length) % round.Length];
}
