using System.Numerics;
using Jitter2.LinearMath;

namespace Engine;

/// <summary>
/// The solver is made for things about one unit wide and lets them sink in by a hundredth of one. Here they are a decimetre wide,
/// so one metre is ten of its units.
/// </summary>
static class Units
{
    const float PerMetre = 10;

    public static JVector ToSolver(this Vector3 metres) => metres * PerMetre;
    public static Vector3 ToMetres(this JVector units) => (Vector3)units / PerMetre;
    public static float ToSolver(this float metres) => metres * PerMetre;
    public static float ToMetres(this float units) => units / PerMetre;
}
