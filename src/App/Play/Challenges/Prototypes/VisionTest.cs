using System.Numerics;
using Engine;
using Wheelhouse.Cockpit;

namespace Wheelhouse.Play;

/// <summary>Holds the vision box "Rect" in one place, to show how boxes are drawn without a robot.</summary>
public sealed class VisionTest : Component
{
    [At("Rect")] readonly VisionRect mRect = null!;

    /// <summary>Where the box is, from the middle of the screen in parts of its size, y down.</summary>
    public Vector2 Position { get; set; }

    /// <summary>The size of the box in parts of the screen.</summary>
    public Vector2 Extent { get; set; }

    protected override void OnUpdate(float seconds) =>
        mRect.SetPose(Position with { Y = -Position.Y }, Extent, VisionDrawType.HeadAndShoulder, Canvas.Reference);
}
