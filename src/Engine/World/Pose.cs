using System.Numerics;

namespace Engine;

/// <summary>Places: where something stands and how it is turned, as a matrix.</summary>
public static class Pose
{
    /// <summary>
    /// Angles in degrees: tilt brings the front down, turn goes to the right, lean lifts the right side. The turn is outermost.
    /// </summary>
    public static Matrix4x4 At(float x, float y, float z, float tilt = 0, float turn = 0, float lean = 0)
    {
        var place = Matrix4x4.CreateFromQuaternion(Node.Turned(tilt, turn, lean));
        place.Translation = new(x, y, z);
        return place;
    }

    public static Matrix4x4 At(Vector3 place) => Matrix4x4.CreateTranslation(place);
}
