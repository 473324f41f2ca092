using System.Numerics;

namespace Wheelhouse.World;

/// <summary>Digits, capitals, "?" and a heart as pen strokes on a grid 4 wide and 6 high, for signs without a font.</summary>
public static class Strokes
{
    public const int Height = 6;

    // Pairs of x and y from the lower left; a slash lifts the pen
    static readonly Dictionary<char, string> letters = """
        0 10 30 41 45 36 16 05 01 10 / 12 34
        1 05 26 20 / 10 30
        2 05 16 36 45 44 00 40
        3 05 16 36 45 44 33 42 41 30 10 01 / 13 33
        4 30 36 02 42
        5 46 06 04 34 43 41 30 10 01
        6 45 36 16 05 01 10 30 41 42 33 03
        7 06 46 20
        8 13 04 05 16 36 45 44 33 13 02 01 10 30 41 42 33
        9 01 10 30 41 45 36 16 05 04 13 43
        A 00 26 40 / 12 32
        B 00 06 36 45 44 33 03 / 33 42 41 30 00
        C 45 36 16 05 01 10 30 41
        D 00 06 26 44 42 20 00
        E 46 06 00 40 / 03 33
        F 46 06 00 / 03 33
        G 45 36 16 05 01 10 30 41 43 23
        H 00 06 / 40 46 / 03 43
        I 10 30 / 16 36 / 20 26
        J 46 41 30 10 01
        K 00 06 / 46 03 40
        L 06 00 40
        M 00 06 23 46 40
        N 00 06 40 46
        O 10 30 41 45 36 16 05 01 10
        P 00 06 36 45 44 33 03
        Q 10 30 41 45 36 16 05 01 10 / 22 40
        R 00 06 36 45 44 33 03 / 23 40
        S 45 36 16 05 04 13 33 42 41 30 10 01
        T 06 46 / 26 20
        U 06 01 10 30 41 46
        V 06 20 46
        W 06 10 24 30 46
        X 00 46 / 06 40
        Y 06 23 46 / 23 20
        Z 06 46 00 40
        ? 05 16 36 45 44 23 22 / 20 20
        ♥ 21 04 05 16 25 36 45 44 21
        """.Split('\n').ToDictionary(line => line[0], line => line[2..]);

    /// <summary>The lines of a character, one for each time the pen moves on, round the middle of the grid.</summary>
    public static IEnumerable<(Vector2 From, Vector2 To)> Of(char letter)
    {
        foreach (string stroke in letters[letter].Split(" / "))
        {
            var points = stroke.Split(' ').Select(point => new Vector2(point[0] - '2', point[1] - '3')).ToArray();
            for (int i = 1; i < points.Length; i++) yield return (points[i - 1], points[i]);
        }
    }
}
