using Engine;

namespace Wheelhouse.Control;

/// <summary>A button that shows the simulated robot from one side after the other.</summary>
public sealed class UISimulator : Component
{
    CameraMode mode;

    void OnSwitchCamera()
    {
        if (VirtualCamera.Instance is not { } camera) return;
        mode = mode < CameraMode.None ? mode + 1 : CameraMode.FPV;
        camera.Mode = mode;
    }
}
