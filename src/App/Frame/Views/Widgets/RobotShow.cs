using System.Numerics;
using Engine;

namespace Wheelhouse.Frame;

/// <summary>Takes the camera of a model's display out of the page, whose scale it must not share, and ends it with the page.</summary>
public sealed class RobotShow : Component
{
    public Camera? mCamera { get; set; }

    protected override void OnStart()
    {
        mCamera?.Node.SetParent(Scene.Root);
        mCamera?.Node.Scale = Vector3.One;
    }

    protected override void OnDestroy() => mCamera?.Node.Destroy();
}
