using System.Numerics;
using Engine;

namespace Wheelhouse.Control;

/// <summary>The simulated robot's weight, its solid parts and its wheels.</summary>
sealed class Chassis
{
    /// <summary>Metres and radians a second; what is slower stands.</summary>
    const float Slow = 0.06f;

    readonly Node node;
    readonly MecanumWheel[] wheels;

    public Chassis(Node node)
    {
        this.node = node;
        Body = node.Add<Body>();
        (Body.Mass, Body.Center) = (3.6f, new(0, 0.6f, 0));
        wheels =
        [
            new(Body, node["Wheels/Wheel_FL"], 1), new(Body, node["Wheels/Wheel_FR"], -1),
            new(Body, node["Wheels/Wheel_BL"], -1), new(Body, node["Wheels/Wheel_BR"], 1),
        ];
    }

    public Body Body { get; }

    /// <summary>Goes on as fast as it is told: metres a second forward and to the right, radians a second to the right.</summary>
    public void Step(float forward, float right, float turn, float seconds)
    {
        bool stands = forward == 0 && right == 0 && Math.Abs(turn) < Slow
            && Body.Velocity.Length() < Slow && Body.AngularVelocity.Length() < 2 * Slow;
        var velocity = node.Forward * forward + node.Right * right;
        foreach (var wheel in wheels)
        {
            if (stands) wheel.Hold();
            else wheel.Push(velocity, node.Up * turn);
            wheel.Roll(seconds);
        }
    }
}
