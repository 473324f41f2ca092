using System.Numerics;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Engine;

/// <summary>A collider's shape in the solver, which finds its way back to the collider.</summary>
/// <param name="place">From the collider's node to the body that carries it, in metres.</param>
sealed class ColliderShape(Collider collider, RigidBodyShape shape, Matrix4x4 place) : TransformedShape(shape, Shift(place), Turn(place))
{
    /// <summary>Less than this is rounding, in metres and in parts of a turn.</summary>
    const float Tolerance = 1e-4f;

    public Collider Collider => collider;

    /// <summary>Follows a part that moves on its body, such as a barrel that is raised.</summary>
    public void Move(in Matrix4x4 to)
    {
        if (Apart(to, place) < Tolerance) return;
        place = to;
        Translation = Shift(to);
        Transformation = Turn(to);
        RigidBody!.World.DynamicTree.Update(this);
    }

    static float Apart(in Matrix4x4 a, in Matrix4x4 b)
    {
        float apart = 0;
        for (int row = 0; row < 4; row++)
            for (int column = 0; column < 3; column++) apart = MathF.Max(apart, MathF.Abs(a[row, column] - b[row, column]));
        return apart;
    }

    static JVector Shift(in Matrix4x4 place) => place.Translation.ToSolver();

    static JMatrix Turn(in Matrix4x4 place) => JMatrix.FromColumns(
        new Vector3(place.M11, place.M12, place.M13).ToSolver(),
        new Vector3(place.M21, place.M22, place.M23).ToSolver(),
        new Vector3(place.M31, place.M32, place.M33).ToSolver());
}
