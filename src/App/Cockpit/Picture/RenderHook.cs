using Wheelhouse.Bridge;
using Wheelhouse.Frame;

namespace Wheelhouse.Cockpit;

/// <summary>Has the robot's video drawn once a frame, as long as any picture shows it.</summary>
sealed class RenderHook
{
    ZylCamera? camera;
    int pictures;

    public static RenderHook It => Application.Current.Part<RenderHook>();

    public void Take()
    {
        if (pictures++ == 0) camera = UIViewRoot.Instance!.Node.Add<ZylCamera>();
    }

    public void Release()
    {
        if (--pictures == 0) camera?.Destroy();
    }
}
