using Engine;
using Wheelhouse.World;

namespace Wheelhouse.Accounts;

/// <summary>The robot on the stage looks away and shuts its eyes while somebody writes a password.</summary>
public sealed class LookAway : Component
{
    const float TurnSeconds = 0.4f;

    static readonly RobotGesture away = new(Aside: -38, Nod: 8, Sleep: 1);

    [At(".")] readonly RobotStage stage = null!;
    float part;

    protected override void OnUpdate(float seconds)
    {
        bool secret = Scene.Focus.Current is InputField { Running: true, Node.Tag: "password" };
        part = Math.Clamp(part + (secret ? seconds : -seconds) / TurnSeconds, 0, 1);
        stage.Gesture = RobotGesture.Between(default, away, Eases.SineInOut(part));
    }
}
