using Engine;

namespace Wheelhouse.Control;

/// <summary>A button that shows the simulated robot from one side after the other.</summary>
public sealed class UISimulator : Component
{
    CameraMode camMode;

    void OnSwitchCamera()
    {
        if (VirtualCamera.Instance is not { } camera) return;
        camMode = camMode < CameraMode.None ? camMode + 1 : CameraMode.FPV;
        camera.Mode = camMode;
    }
}
