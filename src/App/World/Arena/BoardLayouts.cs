using Wheelhouse.Bridge;

namespace Wheelhouse.World;

/// <summary>The boards that stand in the arena for each game.</summary>
public static class BoardLayouts
{
    const float ShootingDistance = 2, ShootingHeight = 0.50f;

    /// <summary>Digits, and their directions from the start in degrees to the right.</summary>
    static readonly (int Digit, float Direction)[] shooting = [(2, -50), (5, -25), (1, 0), (4, 25), (3, 50)];

    /// <param name="count">How many boards of the course a race has.</param>
    public static BoardSpot[] Of(MarkerLayout layout, int count = 0) => layout switch
    {
        MarkerLayout.Shooting => [.. shooting.Select(board => FacingTheStart(board.Digit, board.Direction))],
        MarkerLayout.Race => [.. ArenaPlan.Course.Take(count)],
        MarkerLayout.Arena => [.. ArenaPlan.Markers, .. ArenaPlan.Revivers, .. ArenaPlan.RandomSkills],
        MarkerLayout.BattleRace => [.. ArenaPlan.Course.Take(count), .. ArenaPlan.RandomSkills],
        _ => ArenaPlan.Markers,
    };

    static BoardSpot FacingTheStart(int digit, float direction)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(direction));
        var start = ArenaPlan.Alone;
        return new(MarkerIds.Digit(digit), start.X + ShootingDistance * sin, start.Z + ShootingDistance * cos, direction, ShootingHeight);
    }
}
