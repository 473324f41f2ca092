using System.Numerics;
using Engine;

namespace Wheelhouse.Play;

/// <summary>The pieces into which a marker bursts, all in one graphic. A piece is about as large as the node.</summary>
public sealed class Fragments : Graphic
{
    /// <summary>
    /// The edge of a usual box, the number of pieces that it bursts into, and how far they fly. Other boxes are in proportion.
    /// </summary>
    const float UsualBox = 200, UsualCount = 60, UsualReach = 300;

    const float Life = 1, ShrinkSeconds = 0.9f;

    readonly record struct Piece(Vector2 From, Vector2 To, float Scale, float FlySeconds, float FadeSeconds);

    Piece[] pieces = [];
    float age;

    public Fragments() => Hit = false;

    public int Count => pieces.Length;

    /// <summary>Bursts a box around the node's middle. The node is destroyed afterwards.</summary>
    public void Burst(Vector2 box)
    {
        float scale = (box.X + box.Y) / 2 / UsualBox;
        pieces = new Piece[(int)(scale * UsualCount)];
        foreach (ref var piece in pieces.AsSpan())
        {
            var way = new Vector2(Between(-1.1f, 1.1f), Between(-1.1f, 1.1f));
            piece = new(way * box / 2, way * scale * UsualReach, scale * Between(0.5f, 1.5f), Between(0.8f, 1), Between(0.6f, 0.8f));
        }
        Node.Destroy(after: Life);
    }

    protected override void OnUpdate(float seconds)
    {
        age += seconds;
        Changed();
    }

    protected override void Build(Shape shape, Vector2 corner, Vector2 size)
    {
        var shrunk = size * (1 - Eases.SineIn(Part(ShrinkSeconds)));
        foreach (var piece in pieces)
        {
            float flown = 1 - MathF.Pow(1 - Part(piece.FlySeconds), 3), opacity = 1 - MathF.Pow(Part(piece.FadeSeconds), 2);
            var middle = corner + size / 2 + Vector2.Lerp(piece.From, piece.To, flown);
            var half = Vector2.Normalize(piece.To) * shrunk.X * piece.Scale / 2;
            if (opacity > 0) shape.Line([middle - half, middle + half], shrunk.Y * piece.Scale, Color.Fade(opacity));
        }
    }

    float Part(float seconds) => Math.Min(1, age / seconds);

    float Between(float least, float most) => float.Lerp(least, most, Scene.Random.NextSingle());
}
