using System.Numerics;
using Engine;
using Wheelhouse.World;

namespace Wheelhouse.Virtual;

/// <summary>What the robot's lights throw on the floor ahead of its node, so that its own camera sees them.</summary>
sealed class LightPatch : Component, IVisible
{
    /// <summary>Metres: to the patch's middle, its half width and half length, and its height above the floor.</summary>
    const float Ahead = 0.95f, Wide = 0.55f, Long = 0.65f, Lift = 0.012f;

    const float TintStrength = 0.2f, HeadlightStrength = 0.12f;

    /// <summary>
    /// The lights that shine on the floor. Their colours are mixed, whoever has set them: the settings, a battle or a program.
    /// </summary>
    public RobotLight[] Lights { get; set; } = [];

    /// <summary>The headlight's strength and the brightness of all lights together, both from 0 to 1.</summary>
    public float Headlight { get; set; }
    public float Brightness { get; set; }

    public void Show(Sight sight)
    {
        var tint = Vector3.Zero;
        foreach (var lamp in Lights)
            if (lamp.Color.A > 0) tint += lamp.Color.Rgb / Lights.Length;
        var forward = Node.Forward with { Y = 0 };
        var light = (tint * TintStrength + new Vector3(Headlight * HeadlightStrength)) * Brightness;
        var center = (Node.WorldPosition + forward * Ahead) with { Y = Lift };
        sight.Effects.Disc(center, new Vector3(forward.Z, 0, -forward.X) * Wide, forward * Long, Color.Light(light), 0, sides: 20);
    }
}
