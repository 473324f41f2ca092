using Engine;

namespace Wheelhouse.Connection;

/// <summary>A first step, whose button works once the user has ticked that the robot is ready.</summary>
public sealed class ConfirmStep : Component
{
    [At("NextBtn")] readonly Button next = null!;

    void OnConfirmTogglevalueChange(bool on) => next.Interactable = on;
}
