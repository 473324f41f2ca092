using Engine;

namespace Wheelhouse.Workbench;

/// <summary>
/// Lets a graphics card draw few of the pictures, since drawing is most of what a frame costs without a GPU. The scene doesn't notice.
/// </summary>
sealed class SparingGraphics(IGraphics card) : IGraphics
{
    /// <summary>Whether the card gets what is drawn now.</summary>
    public bool Draws { get; set; }

    public int UsualSamples => card.UsualSamples;
    public ITexture CreateTexture(int width, int height) => card.CreateTexture(width, height);
    public ITarget CreateTarget(int width, int height, int samples = 0, bool flat = false) =>
        card.CreateTarget(width, height, samples, flat);
    public IGeometry CreateGeometry() => card.CreateGeometry();
    public ILook CreateLook(string shader, params string[] values) => card.CreateLook(shader, values);

    public void Begin(ITarget? target, Color? clear = null)
    {
        if (Draws) card.Begin(target, clear);
    }

    public void Draw(in DrawCall call)
    {
        if (Draws) card.Draw(call);
    }
}
