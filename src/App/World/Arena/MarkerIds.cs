namespace Wheelhouse.World;

/// <summary>The numbers by which the robot's vision tells markers apart.</summary>
public static class MarkerIds
{
    public const int Heart = 8, Zero = 10, A = 20, Z = 45, QuestionMark = 47;

    public static int Digit(int digit) => Zero + digit;
    public static int Letter(char capital) => A + capital - 'A';
    public static bool IsLetter(int id) => id is >= A and <= Z;

    /// <summary>The marker that shows a character.</summary>
    public static int Of(char sign) => Enumerable.Range(Heart, QuestionMark - Heart + 1).First(id => Sign(id) == sign);

    /// <summary>The character of <see cref="Strokes"/> that a marker shows; null for an id without a sign.</summary>
    public static char? Sign(int id) => id switch
    {
        Heart => '♥',
        QuestionMark => '?',
        >= Zero and < A => (char)('0' + id - Zero),
        >= A and <= Z => (char)('A' + id - A),
        _ => null,
    };
}
