using System.Numerics;
using Microsoft.Xna.Framework.Graphics;

namespace Engine.Desktop;

/// <summary>A shader on the GPU, with the values it reads.</summary>
sealed class GpuLook : ILook
{
    /// <summary>
    /// Leads a point to the screen; MonoGame turns pictures over in targets, and OpenGL's depth runs from -1.
    /// The fog is mixed in here, since that costs nothing per pixel; "haze" is its part of the colour.
    /// </summary>
    const string Vertices = """
        uniform vec4 scene[6];
        uniform vec4 posFixup;
        attribute vec4 position, tint, spot;
        varying vec4 color;
        varying vec3 haze;
        varying vec2 place;
        void main() {
            vec4 p = vec4(dot(position, scene[0]), dot(position, scene[1]), dot(position, scene[2]), dot(position, scene[3]));
            gl_Position = vec4(p.x, p.y * posFixup.y, p.z * 2.0 - p.w, p.w);
            float fog = clamp(dot(position, scene[4]), 0.0, 1.0);
            haze = scene[5].rgb * tint.a * fog;
            color = vec4(tint.rgb * (1.0 - fog) + haze, tint.a);
            place = spot.xy;
        }
        """;

    static readonly Fog none = new(default, 0, float.PositiveInfinity);

    readonly Effect effect;
    readonly EffectParameter transform, fogDepth, fogColor;

    public GpuLook(GraphicsDevice device, string body, params string[] values)
    {
        // Mesa has a quick way for shaders that only multiply, but there it mixes up the parts of values. This keeps them off it.
        if (values.Length > 0) body += " gl_FragColor = min(gl_FragColor, vec4(1.0));";
        string pixels = $$"""
            uniform sampler2D picture;
            varying vec4 color;
            varying vec3 haze;
            varying vec2 place;
            {{(values.Length > 0 ? $"uniform vec4 values[{values.Length}];" : "")}}
            {{string.Concat(values.Select((name, i) => $"#define {name} values[{i}]\n"))}}
            void main() { {{body}} }
            """;
        effect = new(device, EffectFile.Write(Vertices, pixels, values));
        transform = effect.Parameters["Transform"];
        fogDepth = effect.Parameters["FogDepth"];
        fogColor = effect.Parameters["FogColor"];
    }

    public void Set(string name, Vector4 value) => effect.Parameters[name].SetValue(value);

    public void Apply(in DrawCall call)
    {
        transform.SetValue(call.View * call.Projection);
        var (view, fog) = (call.View, call.Fog ?? none);
        // The third column of the view is the depth: here 0 where the fog starts and 1 where it ends.
        fogDepth.SetValue(new Vector4(view.M13, view.M23, view.M33, view.M43 - fog.Start) / (fog.End - fog.Start));
        fogColor.SetValue(new Vector4(fog.Color.Rgb, 1));
        effect.CurrentTechnique.Passes[0].Apply();
    }

    public void Dispose() => effect.Dispose();
}
