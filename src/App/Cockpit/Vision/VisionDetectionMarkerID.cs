using Wheelhouse.World;

namespace Wheelhouse.Cockpit;

/// <summary>The ids by which the robot reports printed digits and letters.</summary>
public enum VisionDetectionMarkerID
{
    Num0 = MarkerIds.Zero, Num1, Num2, Num3, Num4, Num5, Num6, Num7, Num8, Num9,
    A = MarkerIds.A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
}
