using System.Globalization;
using System.Numerics;

namespace Wheelhouse.Services;

/// <summary>The pen strokes of those letters and digits that nobody takes for another.</summary>
static class CaptchaLetters
{
    /// <summary>No vowels: random letters must not spell words that children should not see.</summary>
    public const string Alphabet = "CFHKMNPRTWXY347";

    /// <summary>Each stroke as points around the letter's middle, in units of its height, y down.</summary>
    public static IEnumerable<List<Vector2>> Strokes(char letter) => Drawing(letter).Split('|').Select(Points);

    /// <summary>Points on a grid 8 wide and 12 high. The pen is lifted at "|", and only bends towards a point marked "~".</summary>
    static string Drawing(char letter) => letter switch
    {
        'C' => "8,2 ~7,0 4,0 ~-1,0 -1,6 ~-1,12 4,12 ~7,12 8,10",
        'F' => "8,0 1,0 1,12|1,6 7,6",
        'H' => "0,0 0,12|8,0 8,12|0,6 8,6",
        'K' => "0,0 0,12|8,0 0,8|3,5 8,12",
        'M' => "-1,12 -1,0 4,9 9,0 9,12",
        'N' => "0,12 0,0 8,12 8,0",
        'P' => "0,12 0,0 4,0 ~8,0 8,3.5 ~8,7 4,7 0,7",
        'R' => "0,12 0,0 4,0 ~8,0 8,3.5 ~8,7 4,7 0,7|4,7 8,12",
        'T' => "0,0 8,0|4,0 4,12",
        'W' => "-2,0 1,12 4,2 7,12 10,0",
        'X' => "0,0 8,12|8,0 0,12",
        'Y' => "0,0 4,7 8,0|4,7 4,12",
        '3' => "0.5,1.5 ~2,0 4,0 ~7.5,0 7.5,3 ~7.5,5.8 3.5,5.8 ~8,5.8 8,9 ~8,12 4,12 ~1.5,12 0,10.5",
        '4' => "6,12 6,0 0,9 8.5,9",
        '7' => "0,0 8,0 3,12",
        _ => throw new ArgumentOutOfRangeException(nameof(letter)),
    };

    static List<Vector2> Points(string stroke)
    {
        const int Steps = 8;
        List<Vector2> points = [];
        Vector2? bend = null;
        foreach (string word in stroke.Split(' '))
        {
            float[] place = [.. word.TrimStart('~').Split(',').Select(number => float.Parse(number, CultureInfo.InvariantCulture))];
            var point = (new Vector2(place) - new Vector2(4, 6)) / 12;
            if (word[0] == '~')
            {
                bend = point;
            }
            else if (bend is not { } towards)
            {
                points.Add(point);
            }
            else
            {
                var from = points[^1];
                for (float t = 1f / Steps; t <= 1; t += 1f / Steps)
                    points.Add(Vector2.Lerp(Vector2.Lerp(from, towards, t), Vector2.Lerp(towards, point, t), t));
                bend = null;
            }
        }
        return points;
    }
}
