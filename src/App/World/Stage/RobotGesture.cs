namespace Wheelhouse.World;

/// <summary>What the robot on the stage does besides its pose. Angles are in degrees.</summary>
/// <param name="Turn">Of the whole robot on the spot.</param>
/// <param name="Hop">Metres above the floor.</param>
/// <param name="Look">How far the wheelhouse has turned from its pose to whoever watches, from 0 to 1.</param>
/// <param name="Aside">The wheelhouse's turn from there.</param>
/// <param name="Nod">Its tilt, down.</param>
/// <param name="Salute">The barrel's tilt, up.</param>
/// <param name="Sleep">How far the eyes are closed, from 0 to 1.</param>
/// <param name="Dark">The groups of lights that are off.</param>
public readonly record struct RobotGesture(
    float Turn = 0, float Hop = 0, float Look = 0, float Aside = 0, float Nod = 0, float Salute = 0, float Sleep = 0, int Dark = 0)
{
    /// <summary>A gesture on the way from one to the next.</summary>
    public static RobotGesture Between(in RobotGesture from, in RobotGesture to, float part) => new(
        float.Lerp(from.Turn, to.Turn, part), float.Lerp(from.Hop, to.Hop, part), float.Lerp(from.Look, to.Look, part),
        float.Lerp(from.Aside, to.Aside, part), float.Lerp(from.Nod, to.Nod, part), float.Lerp(from.Salute, to.Salute, part),
        float.Lerp(from.Sleep, to.Sleep, part), from.Dark);
}
