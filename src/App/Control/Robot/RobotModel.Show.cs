/*
 * Draws the robot into one view per call of Show, which drops robots out of sight, picks full
 * bodies or a simple far shape, and then adds shadow, lights and dust. The head's glance is worked
 * into matrices only, so the nodes keep their true pose. Meshes and nodes are both indexed by
 * RobotPart, and several loops rely on the order of that enum. In matrix products the left factor
 * acts first.
 */
using System.Numerics;
using Engine;
using static Engine.Pose;

namespace Wheelhouse;

/// <summary>How the robot is drawn.</summary>
public sealed partial class RobotModel
{
    /// <summary>Metres from which on the simple shape will do.</summary>
    const float FarAway = 4.5f;

    /// <summary>The light that is left on a robot that was knocked out.</summary>
    const float Burnt = 0.38f;

    /// <summary>
    /// Stands left of a wheel's place, so the wheel turns about its own middle and not about the
    /// arena's.
    /// </summary>
    static readonly Matrix4x4 around = At(0, 0, 0, turn: 180);

    readonly Mesh[] meshes = new Mesh[parts];
    /// <summary>
    /// While this is true, the meshes stay as Dress left them, even if paint or marks change.
    /// </summary>
    bool dressed;

    public void Show(Sight sight)
    {
        var root = Node.World;
        bool inside = sight.Camera == Inside, far = Vector3.Distance(root.Translation, sight.Eye) > FarAway, dark = knockedOut.Active;
        // Tested before Dress, so a robot that is out of sight costs no painting of meshes.
        if (!sight.Sees(root.Translation + new Vector3(0, 0.2f, 0), 0.5f)) return;
        if (!dressed) Dress();

        var gimbal = nodes[(int)RobotPart.Gimbal].World;
        // Goes into the gimbal's own space, turns there and comes back. Multiplied onto the head
        // as well, it swings the head about the gimbal's axis. From inside, or if the gimbal can't
        // be inverted, it is the identity and changes nothing.
        var glance = Glances && !inside && Matrix4x4.Invert(gimbal, out var inverse) ? inverse * At(0, 0, 0, turn: life.Glance) * gimbal : Matrix4x4.Identity;
        gimbal *= glance;
        var head = nodes[(int)RobotPart.Head].World * glance;
        var picture = new Pen(sight, dark ? Burnt : 1);
        if (far) ShowFar(picture, root, gimbal, head);
        else ShowNear(picture, glance, inside);

        if (inside) return;
        var effects = sight.Effects;
        ShowShadow(effects, root);
        foreach (var light in Lights.Hull) light.Show(effects, root, paint.Sign, far, dark, life.Eyes);
        foreach (var light in Lights.Gimbal) light.Show(effects, gimbal, paint.Sign, far, dark, life.Eyes);
        foreach (var light in Lights.Head) light.Show(effects, head, paint.Sign, far, dark, life.Eyes);
        if (!far) Dust.Show(effects, root.Translation, life.Velocity, (float)Scene.Time);
    }

    void ShowNear(in Pen pen, in Matrix4x4 glance, bool inside)
    {
        // From inside, the bodies before the head are left out, as they would stand around the
        // camera.
        for (int i = inside ? (int)RobotPart.Head : 0; i < parts; i++)
        {
            var place = nodes[i].World;
            // Left wheels are right ones turned round
            if (i is (int)RobotPart.FrontLeftWheel or (int)RobotPart.BackLeftWheel) place = around * place;
            if (i >= (int)RobotPart.Gimbal) place *= glance;
            pen.Draw(meshes[i], place);
        }
        var head = nodes[(int)RobotPart.Head].World * glance;
        pen.Draw(paint.Near.Pennant, At(0, 0, 0, turn: life.Pennant) * At(RobotShape.Mast) * head);
        pen.DrawPlain(RobotShape.Lens, head);
        if (!Claw || inside) return;
        var claw = paint.Near.Claw;
        pen.Draw(claw[0], Node.World);
        // Side -1 takes the second claw mesh and side 1 the third. The sign mirrors place and
        // angle: ClawOpen 0 gives 16 degrees to each side, 1 gives 34.
        for (int side = -1; side <= 1; side += 2)
        {
            var joint = RobotShape.Joint;
            pen.Draw(claw[side < 0 ? 1 : 2], At(joint.X * side, joint.Y, joint.Z, turn: side * (16 + 18 * ClawOpen)) * Node.World);
        }
    }

    void ShowFar(in Pen pen, in Matrix4x4 root, in Matrix4x4 gimbal, in Matrix4x4 head)
    {
        var shape = paint.Far;
        pen.Draw(shape.Hull, root);
        for (var wheel = RobotPart.FrontLeftWheel; wheel <= RobotPart.BackRightWheel; wheel++)
        {
            var place = nodes[(int)wheel].World;
            pen.Draw(shape.Wheel, wheel is RobotPart.FrontLeftWheel or RobotPart.BackLeftWheel ? around * place : place);
        }
        pen.Draw(shape.Gimbal, gimbal);
        pen.Draw(shape.Head, head);
    }

    void ShowShadow(Effects effects, in Matrix4x4 root)
    {
        // Just above the floor, in decimetres
        effects.Soft(At(0, 0.06f, 0) * root, 2.0f, 2.8f, 1.1f, Color.Light(default, 0.62f));
        for (var wheel = RobotPart.FrontLeftWheel; wheel <= RobotPart.BackRightWheel; wheel++)
        {
            // The wheel's parent gives the spot, of which only X and Z count; the fixed height
            // keeps these shadows just above the hull's.
            var place = nodes[(int)wheel].Parent!.LocalPosition;
            effects.Soft(At(place.X, 0.07f, place.Z) * root, 0.3f, 0.4f, 0.35f, Color.Light(default, 0.5f));
        }
    }

    /// <summary>Takes the bodies of the paint, coloured where they are marked.</summary>
    void Dress()
    {
        // The list has to follow RobotPart's order. The outer two of the four wheels share one
        // mesh, the middle two the other.
        var shape = paint.Near;
        ((ReadOnlySpan<Mesh>)
        [
            shape.Hull, .. shape.Plates, shape.Wheels[0], shape.Wheels[1], shape.Wheels[1], shape.Wheels[0], shape.Gimbal, shape.Head, shape.Gun,
        ]).CopyTo(meshes);
        // Keeps only the brightness of a marked body's colour and tints it: black gives half the
        // mark's colour, white 1.25 times.
        for (int i = 0; i < parts; i++)
            if (marks[i] is { } mark)
                meshes[i] = meshes[i].Paint((color, _) => mark.Rgb * (0.5f + 0.75f * Vector3.Dot(color, new(0.3f, 0.59f, 0.11f))));
        dressed = true;
    }

    /// <summary>Draws bodies with one robot's light.</summary>
    readonly struct Pen(Sight sight, float dim)
    {
        public void Draw(Mesh mesh, in Matrix4x4 place) => sight.Bodies.Add(mesh, place, sight.Camera.Light, sight.Eye, dim);
        public void DrawPlain(Mesh mesh, in Matrix4x4 place) => sight.Bodies.Add(mesh, place, Light.None, sight.Eye, dim);
    }
}
