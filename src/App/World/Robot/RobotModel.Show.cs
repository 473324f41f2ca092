/*
 * Draws the robot for one camera at a time. Show leaves early if the robot is out of sight, has
 * Dress paint the meshes if paint or marks have changed, and picks the near or far set. FindPlaces
 * must then fill the places before bodies, details or lights use them. From the robot's own inside
 * camera only head, gun and roof details are drawn, without lights, shadow or dust.
 */
using System.Numerics;
using Engine;
using static Engine.Pose;

namespace Wheelhouse.World;

/// <summary>How the robot is drawn.</summary>
public sealed partial class RobotModel
{
    /// <summary>Degrees across the height of a picture without zoom.</summary>
    const float PlainView = 50;

    /// <summary>The light that is left on a robot that was knocked out.</summary>
    const float Burnt = 0.38f;

    static readonly Matrix4x4 around = At(0, 0, 0, turn: 180);
    /// <summary>
    /// These take no team colour, so all robots share them; pennant and roof sign depend on the
    /// paint and belong to one robot.
    /// </summary>
    static readonly Mesh lens = RobotParts.Lens(), planks = RobotParts.Planks();
    static readonly Mesh clawBar = RobotParts.ClawBar(), leftFinger = RobotParts.Finger(-1), rightFinger = RobotParts.Finger(1);

    /// <summary>
    /// Indexed by RobotPart, like the mesh arrays below, and filled afresh for each camera, since
    /// the glance is left out from inside.
    /// </summary>
    readonly Matrix4x4[] places = new Matrix4x4[parts];
    readonly Mesh?[] near = new Mesh?[parts], far = new Mesh?[parts];
    Mesh pennant = null!, roofSign = null!;
    bool dressed;

    /// <summary>Metres from which on the simple shape will do.</summary>
    public float FarAway { get; set; } = 4.5f;

    public void Show(Sight sight)
    {
        var root = Node.World;
        if (!sight.Sees(root.Translation + new Vector3(0, 0.2f, 0), 0.5f)) return;
        if (!dressed) Dress();
        bool inside = sight.Camera == Inside, dark = knockedOut.Active;
        // A zoomed picture brings the robot as near as its size there says
        float nearer = Math.Min(1, sight.Camera.FieldOfView / PlainView);
        // With a view of 25 degrees, nearer is 0.5: a robot 8 m off counts as 4 m and keeps its
        // fine shape. A view wider than 50 degrees changes nothing.
        bool distant = Vector3.Distance(root.Translation, sight.Eye) * nearer > FarAway;
        FindPlaces(inside);

        var pen = new Pen(sight, dark ? Burnt : 1);
        var meshes = distant ? far : near;
        // Relies on head and gun being the last members of RobotPart.
        for (int i = inside ? (int)RobotPart.Head : 0; i < parts; i++)
            if (meshes[i] is { } mesh) pen.Draw(mesh, places[i]);
        if (!distant) ShowDetails(pen, inside);
        if (inside) return;

        var effects = sight.Effects;
        ShowShadow(effects, root);
        // The hull's lights must keep the order of the plates in RobotPart, back, front, left,
        // right, or a mark would colour the wrong light.
        for (int i = 0; i < Lights.Hull.Length; i++)
            Lights.Hull[i].Show(effects, root, paint.Sign, distant, IsDark(Lights.Hull[i]), mark: marks[(int)RobotPart.BackPlate + i]);
        foreach (var light in Lights.Gimbal)
        {
            var mark = light.Group switch { 16 => MarkOf(RobotPart.LeftHeadPlate), 32 => MarkOf(RobotPart.RightHeadPlate), _ => null };
            light.Show(effects, places[(int)RobotPart.Gimbal], paint.Sign, distant, IsDark(light), mark: mark);
        }
        // The smaller opening wins, but never less than Shut: EyesOpen 0 gives 0.15, and 0.6 gives
        // 0.6 until a blink takes it to 0.15.
        float eyes = Math.Min(life.Eyes, Math.Max(RobotLife.Shut, EyesOpen));
        foreach (var light in Lights.Head) light.Show(effects, places[(int)RobotPart.Head], paint.Sign, distant, IsDark(light), eyes);
        if (!distant) Dust.Show(effects, root.Translation, life.Velocity, (float)Scene.Time);

        // Dark is a set of group bits, so 16 puts out the left eye and the left gimbal light
        // together.
        bool IsDark(RobotLight light) => dark || (Lights.Dark & light.Group) != 0;
    }

    void FindPlaces(bool inside)
    {
        for (int i = 0; i < parts; i++) places[i] = nodes[i].World;
        // Left wheels are right ones turned round
        places[(int)RobotPart.FrontLeftWheel] = around * places[(int)RobotPart.FrontLeftWheel];
        places[(int)RobotPart.BackLeftWheel] = around * places[(int)RobotPart.BackLeftWheel];
        if (!Glances || inside || !Matrix4x4.Invert(places[(int)RobotPart.Gimbal], out var inverse)) return;
        // Into the gimbal's axes, turned there, and back out, so that whatever sits on the gimbal
        // swings round its upright axis. Only the drawn places change; the nodes, and with them
        // the aim, stay.
        var glance = inverse * At(0, 0, 0, turn: life.Glance) * places[(int)RobotPart.Gimbal];
        for (int i = (int)RobotPart.Gimbal; i < parts; i++) places[i] *= glance;
    }

    void ShowDetails(in Pen pen, bool inside)
    {
        Matrix4x4 hull = places[(int)RobotPart.Hull], head = places[(int)RobotPart.Head];
        pen.Draw(roofSign, head);
        pen.Draw(pennant, At(0, 0, 0, turn: life.Pennant) * At(RobotShape.Mast) * head);
        pen.DrawPlain(lens, head);
        if (inside) return;
        // Paint is a record, so this compares values, not references.
        if (paint == RobotPaint.Neutral) pen.Draw(planks, hull);
        if (!Claw) return;
        var joint = RobotShape.Joint;
        // From 16 degrees when shut to 34 when wide open. A positive turn swings forward towards
        // the right, hence the opposite signs of the two fingers.
        float open = 16 + 18 * ClawOpen;
        var claw = At(0, 0.7f * ClawLift, 0) * hull;
        pen.Draw(clawBar, claw);
        pen.Draw(leftFinger, At(-joint.X, joint.Y, joint.Z, turn: -open) * claw);
        pen.Draw(rightFinger, At(joint.X, joint.Y, joint.Z, turn: open) * claw);
    }

    void ShowShadow(Effects effects, in Matrix4x4 root)
    {
        uint dark = Color.Light(default, 0.62f);
        // M22 is the upward share of the robot's up axis, times Scale. Below 0.7 it leans by more
        // than about 45 degrees.
        if (root.M22 < 0.7f * Scale)
        {
            // The robot lies on its side; its middle is some way up from its wheels
            var middle = Vector3.Transform(new(0, 1.2f, 0), root);
            // This matrix lacks the root's scale, so the sizes here are metres.
            effects.Soft(At(middle.X, 0.006f, middle.Z), 0.2f, 0.2f, 0.14f, dark);
            return;
        }
        // Just above the floor, in decimetres
        effects.Soft(At(0, 0.06f, 0) * root, 2.0f, 2.8f, 1.1f, dark);
        for (var wheel = RobotPart.FrontLeftWheel; wheel <= RobotPart.BackRightWheel; wheel++)
        {
            // The node in the list is the wheel's inner Model node, which sits at zero; its parent
            // holds the place on the robot.
            var place = nodes[(int)wheel].Parent!.LocalPosition;
            effects.Soft(At(place.X, 0.07f, place.Z) * root, 0.3f, 0.4f, 0.35f, Color.Light(default, 0.5f));
        }
    }

    void Dress()
    {
        for (int i = 0; i < parts; i++)
        {
            // Both sets are painted at once, so a change of distance costs no painting. A part
            // without a shape in a set stays null and is skipped when drawn.
            near[i] = RobotShape.Near[i] is { } part ? paint.On(part, marks[i]) : null;
            far[i] = RobotShape.Far[i] is { } simple ? paint.On(simple, marks[i]) : null;
        }
        pennant = paint.On(RobotParts.Pennant(), null);
        roofSign = RobotParts.RoofSign(paint.Sign);
        dressed = true;
    }

    /// <summary>Draws bodies with one robot's light.</summary>
    readonly struct Pen(Sight sight, float dim)
    {
        public void Draw(Mesh mesh, in Matrix4x4 place) => sight.Bodies.Add(mesh, place, sight.Camera.Light, sight.Eye, dim);
        public void DrawPlain(Mesh mesh, in Matrix4x4 place) => sight.Bodies.Add(mesh, place, Light.None, sight.Eye, dim);
    }
}
