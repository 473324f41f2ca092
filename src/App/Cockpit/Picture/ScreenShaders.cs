namespace Wheelhouse.Cockpit;

/// <summary>What the looks of the live picture do to each pixel. Each value that they read has four parts.</summary>
public static class ScreenShaders
{
    /// <summary>The shader value that makes noise. x: pixels of a flake, z: strength, w: a random number.</summary>
    public const string Offset = "_Offset";

    /// <summary>The shader value that greys the picture. x: how much of the colour is gone.</summary>
    public const string WBOffset = "_WBOffset";

    /// <summary>The shader values that frost the picture, each in x: the blur, and how much of the colour is gone.</summary>
    public const string NoiseOffset = "_NoiseOffset", ColorOffset = "_ColorOffset";

    const string Luma = "vec3(0.299, 0.587, 0.114)";

    /// <summary>Lines tear, then snow hides the picture; bright snow would hurt the eyes.</summary>
    public const string Noise = """
        vec2 flake = floor(gl_FragCoord.xy / (_Offset.x * vec2(1.5, 1.0)));
        vec3 mixed = fract(vec3(flake.x, flake.y, flake.x) * 0.1031 + _Offset.w);
        mixed += dot(mixed, mixed.yzx + 33.33);
        float snow = fract((mixed.x + mixed.y) * mixed.z);
        float line = fract(floor(flake.y / 5.0) * 0.1031 + _Offset.w);
        line = fract(line * (line + 33.33) * line * 61.0);
        vec3 seen = texture2D(picture, place + vec2((line - 0.5) * 0.03 * _Offset.z, 0.0)).rgb * color.rgb;
        vec3 lost = vec3(0.035, 0.055, 0.075) + vec3(0.26, 0.29, 0.32) * snow * snow * (0.8 + 0.3 * line);
        gl_FragColor = vec4(mix(seen, lost * color.a, _Offset.z), color.a);
        """;

    public const string Grey = $"""
        vec3 seen = texture2D(picture, place).rgb;
        gl_FragColor = vec4(mix(seen, vec3(0.85 * dot(seen, {Luma})), _WBOffset.x), 1.0) * color;
        """;

    /// <summary>Frosted glass: a few samples around the pixel, rotated from one pixel to the next.</summary>
    public const string Frosted = $"""
        float turn = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715))));
        vec2 near = normalize(vec2(turn, 1.0 - turn)) * _NoiseOffset.x, far = vec2(near.x - near.y, near.x + near.y) * 1.5;
        vec2 wide = vec2(0.0225, 0.04);
        vec3 seen = texture2D(picture, place + near * wide).rgb + texture2D(picture, place - near * wide).rgb
            + texture2D(picture, place + vec2(-near.y, near.x) * wide).rgb + texture2D(picture, place + vec2(near.y, -near.x) * wide).rgb
            + texture2D(picture, place + far * wide).rgb + texture2D(picture, place - far * wide).rgb
            + texture2D(picture, place + vec2(-far.y, far.x) * wide).rgb + texture2D(picture, place + vec2(far.y, -far.x) * wide).rgb;
        seen /= 8.0;
        gl_FragColor = vec4(mix(seen, dot(seen, {Luma}) * vec3(0.62, 0.68, 0.74), _ColorOffset.x), 1.0) * color;
        """;
}
