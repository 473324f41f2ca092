/*
 * Builds each sample shape in a slanted, shifted pose and checks the resulting triangles as a
 * solid: no open edges, positive volume, and normals on the outer side. The shapes are found by
 * name, so an entry added to the table is tested without further changes.
 */
using System.Numerics;

namespace Engine.Tests.Shapes;

public class MeshBuilderTests
{
    static readonly Vector3 color = Vector3.One;

    static readonly Dictionary<string, Action<MeshBuilder, Matrix4x4>> shapes = new()
    {
        ["box"] = (mesh, place) => mesh.Box(place, 2, 1, 3, color),
        ["box without edges"] = (mesh, place) => mesh.Box(place, 2, 1, 3, color, bevel: 0.2f, cut: 0.3f),
        ["loft"] = (mesh, place) => mesh.Loft(place, Outline.Mirrored(new(1, -2), new(1.5f, 0), new(0, 2)),
            [new(0, 0.2f, color), new(1, -0.1f, color), new(1, 0.3f, color), new(0.5f, 0.4f, color)], color, color),
        ["cone"] = (mesh, place) => mesh.Turned(place, 7, [new(0, 1, color), new(1, 0.5f, color), new(2, 0, color)], start: color),
        ["pipe"] = (mesh, place) => mesh.Turned(place, 6,
            [new(0, 1, color), new(3, 1.2f, color), new(3, 0.8f, color), new(1, 0.7f, color)], color, color),
    };

    /// <summary>
    /// The theory passes just the names, and the test looks up the action, which keeps the cases
    /// readable in the results.
    /// </summary>
    public static TheoryData<string> Names => [.. shapes.Keys];

    /// <summary>
    /// Every edge belongs to two faces that run along it in opposite ways, and what is inside counts as volume, not as a hole.
    /// </summary>
    [Theory]
    [MemberData(nameof(Names))]
    public void Shapes_are_closed_and_look_outward(string name)
    {
        var builder = new MeshBuilder();
        shapes[name](builder, Pose.At(5, -3, 2, tilt: 30, turn: 200, lean: -70));
        var mesh = builder.Build();

        var edges = new Dictionary<(Vector3, Vector3), int>();
        float volume = 0;
        for (int i = 0; i < mesh.Indices.Length; i += 3)
        {
            // Faces may have vertices of their own at a shared corner; rounding lets these match
            // despite small differences in calculation.
            var corners = mesh.Indices[i..(i + 3)].Select(index => Round(mesh.Positions[index])).ToArray();
            // Signed volume of the tetrahedron between the triangle and the origin. For a closed
            // surface the sum does not depend on where the shape stands, and it is negative if the
            // faces look inward.
            volume += Vector3.Dot(corners[0], Vector3.Cross(corners[1], corners[2])) / 6;
            for (int j = 0; j < 3; j++)
            {
                var (from, to) = (corners[j], corners[(j + 1) % 3]);
                // Two neighbours that run along an edge in opposite ways cancel to 0; an edge with
                // one face leaves 1 and -1.
                edges[(from, to)] = edges.GetValueOrDefault((from, to)) + 1;
                edges[(to, from)] = edges.GetValueOrDefault((to, from)) - 1;
            }
            var face = Vector3.Cross(corners[1] - corners[0], corners[2] - corners[0]);
            Assert.All(mesh.Indices[i..(i + 3)], index => Assert.True(Vector3.Dot(mesh.Normals[index], face) > 0));
        }
        Assert.All(edges.Values, open => Assert.Equal(0, open));
        Assert.True(volume > 0.5f, $"volume {volume}");
    }

    static Vector3 Round(Vector3 point) => new(MathF.Round(point.X, 3), MathF.Round(point.Y, 3), MathF.Round(point.Z, 3));
}
