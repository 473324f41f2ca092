using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;

namespace Engine.Desktop;

/// <summary>The engine's graphics interface, implemented with MonoGame.</summary>
sealed class GraphicsCard : IGraphics
{
    /// <summary>
    /// The most indices of a flat call without a GPU. Mesa draws upright rectangles in a quarter of the time, but finds them only as
    /// pairs of triangles. It cuts longer calls itself, in the middle of a pair.
    /// </summary>
    const int MostFlatIndices = 1020;

    static readonly RasterizerState bothSides = new() { CullMode = CullMode.None, ScissorTestEnable = true };
    static readonly RasterizerState frontSide = new() { CullMode = CullMode.CullCounterClockwiseFace, ScissorTestEnable = true };

    /// <summary>Parts of the names of drivers that draw on the processor.</summary>
    static readonly string[] softwareDrivers = ["llvmpipe", "softpipe", "Software", "SwiftShader", "GDI Generic", "Microsoft Basic Render"];

    readonly GraphicsDevice device;
    readonly GpuLook plain, textured, texturedInFog, copied;

    public GraphicsCard(GraphicsDevice device)
    {
        this.device = device;
        UsualSamples = softwareDrivers.Any(Sdl.GraphicsDriver().Contains) ? 0 : 4;
        device.SamplerStates[0] = SamplerState.LinearClamp;
        plain = new(device, "gl_FragColor = color;");
        textured = new(device, "gl_FragColor = texture2D(picture, place) * color;");
        texturedInFog = new(device, "vec4 c = texture2D(picture, place); gl_FragColor = c * color + vec4((c.a - c.rgb) * haze, 0.0);");
        copied = new(device, "gl_FragColor = texture2D(picture, place);");
    }

    public event Action? TargetFreed;

    public int UsualSamples { get; }

    public ITexture CreateTexture(int width, int height) => new GpuTexture(new Texture2D(device, width, height));

    public ITarget CreateTarget(int width, int height, int samples = 0, bool flat = false)
    {
        var target = new RenderTarget2D(device, width, height, false, SurfaceFormat.Color, flat ? DepthFormat.None : DepthFormat.Depth24,
            samples, RenderTargetUsage.PreserveContents);
        // Its finalizer waits for the window's next frame. After the last frame that would keep the process from ever exiting.
        GC.SuppressFinalize(target);
        target.Disposing += (_, _) => TargetFreed?.Invoke();
        return new GpuTarget(target);
    }

    public IGeometry CreateGeometry() => new GpuGeometry(device);

    public ILook CreateLook(string shader, params string[] values) => new GpuLook(device, shader, values);

    public void Begin(ITarget? target, Engine.Color? clear = null)
    {
        device.SetRenderTarget(((GpuTarget?)target)?.Target);
        if (clear is { } color) device.Clear(new Microsoft.Xna.Framework.Color(color.Premultiplied));
    }

    public void Draw(in DrawCall call)
    {
        var screen = device.Viewport.Bounds;
        var clip = screen;
        if (call.Clip is { } area)
            clip = Rectangle.Intersect(screen, new(area.X, screen.Height - area.Y - area.Height, area.Width, area.Height));
        if (call.IndexCount == 0 || clip.IsEmpty) return;

        device.ScissorRectangle = clip;
        (device.BlendState, device.DepthStencilState) = call.Surface switch
        {
            Surface.Solid => (BlendState.Opaque, DepthStencilState.Default),
            Surface.Glow => (BlendState.AlphaBlend, DepthStencilState.DepthRead),
            Surface.Cover => (BlendState.Opaque, DepthStencilState.None),
            _ => (BlendState.AlphaBlend, DepthStencilState.None),
        };
        device.RasterizerState = call.Surface == Surface.Solid ? frontSide : bothSides;
        var geometry = (GpuGeometry)call.Geometry;
        device.SetVertexBuffer(geometry.Vertices);
        device.Indices = geometry.Indices;
        ((GpuLook?)call.Look ?? Usual(call)).Apply(call);
        device.Textures[0] = ((GpuTexture?)call.Texture)?.Texture;
        int most = call.Surface is Surface.Flat or Surface.Cover ? MostFlatIndices : call.IndexCount;
        for (int done = 0; done < call.IndexCount; done += most)
        {
            int count = Math.Min(most, call.IndexCount - done);
            device.DrawIndexedPrimitives(PrimitiveType.TriangleList, 0, call.FirstIndex + done, count / 3);
        }
    }

    /// <summary>Draws nothing, in the ways that every page uses. The driver compiles its shaders only then.</summary>
    public void WarmUp()
    {
        using var geometry = CreateGeometry();
        using var texture = CreateTexture(1, 1);
        geometry.Update(new Vertex[1], [0, 0, 0]);
        var call = new DrawCall(geometry, 0, 3);
        Draw(call);
        Draw(call with { Surface = Surface.Cover });
        Draw(call with { Texture = texture });
    }

    GpuLook Usual(in DrawCall call) =>
        call.Texture is null ? plain
        : call.Surface == Surface.Cover ? copied
        : call.Fog is null ? textured
        : texturedInFog;
}
