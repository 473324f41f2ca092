using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Tools.Samples;

/// <summary>Tries out the size of the live picture: it takes its parent for the screen and fits itself into it.</summary>
public sealed class ImageTest : Component
{
    protected override void OnUpdate(float seconds)
    {
        Common.ScreenZize = Node.Parent!.Size;
        Node.Size = Common.GetFPVSize(isFullDisplay: true);
    }

    protected override void OnDisable() => Common.ScreenZize = default;
}
