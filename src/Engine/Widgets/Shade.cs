using System.Numerics;

namespace Engine;

/// <summary>Covers its node on the left and lets what lies beneath come out softly towards the right.</summary>
public sealed class Shade : Graphic
{
    /// <summary>A little noise, or one would see the few steps that dark colours have.</summary>
    const string Grain = """
        float noise = fract(sin(dot(gl_FragCoord.xy, vec2(12.9898, 78.233))) * 43758.5453);
        gl_FragColor = color + vec4(vec3((2.0 * noise - 1.0) / 255.0), 0.0);
        """;

    ILook? look;

    public Shade() => Hit = false;

    /// <summary>How far from the left edge it covers fully.</summary>
    public float Solid { get; set => Set(ref field, value); }

    internal override ILook? OwnLook => look;

    protected override void Build(Shape shape, Vector2 corner, Vector2 size) => shape.Shade(corner, size, Solid, Color);

    protected override void OnDraw(IGraphics graphics)
    {
        if (look is not null) return;
        look = graphics.CreateLook(Grain);
        Node.Redraw();
    }

    protected override void OnDestroy() => look?.Dispose();
}
