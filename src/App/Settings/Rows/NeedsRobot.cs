using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;

namespace Wheelhouse.Settings;

/// <summary>
/// Stands on a row whose setting the robot itself keeps: without a robot that has it, the row shows faintly and can't be changed.
/// </summary>
public sealed class NeedsRobot : Component
{
    const float Faint = 0.5f;

    /// <summary>Whether a simulated robot has this setting too.</summary>
    public bool Simulated { get; set; }

    protected override void OnCreate()
    {
        Show(ControllerFactory.Current.IsConnect);
        this.Robot(ZylKeys.ZylVyrmekSystemConnection, Show);
    }

    void Show(bool linked)
    {
        linked &= Simulated || !ControllerFactory.IsSimulated;
        var group = Node.Get<CanvasGroup>() ?? Node.Add<CanvasGroup>();
        group.Interactable = linked;
        group.Alpha = linked ? 1 : Faint;
    }
}
