using System.Numerics;
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Control;

/// <summary>Drives the simulated robot on its node without a cockpit: by keyboard and mouse, or as an opponent that hunts others.</summary>
public sealed class AIController : Component
{
    public enum ControlType { None, Control, AI }

    /// <summary>Degrees off the target at which the opponent fires.</summary>
    const float Sure = 5;

    VirtualRobot mRobot = null!;
    VirtualRobot? mTarget;
    VirtualArmor[] mPlates = [];

    public ControlType Type { get; set; }

    /// <summary>How far the opponent hunts, in metres.</summary>
    public float Range { get; set; } = 3;

    protected override void OnStart()
    {
        mRobot = Node.Get<VirtualRobot>()!;
        if (Type == ControlType.AI) Run(Search());
    }

    protected override void OnUpdate(float seconds)
    {
        if (Type == ControlType.Control) Listen(Scene.Input);
        else if (Type == ControlType.AI) Hunt();
    }

    void Listen(InputState input)
    {
        if (input.WentDown(Key.Alpha1)) mRobot.SendInfraredRay((int)SkillType.SkillDazzled, 1);
        if (input.WentDown(Key.Alpha2)) mRobot.SendInfraredRay((int)SkillType.MagneticStorm, 6);
        mRobot.Fire(input.IsHeld(Key.MouseLeft) ? 1 : 0);
        var mouse = input.MouseMovement / 20;
        int forward = Way(Key.W, Key.S), left = Way(Key.A, Key.D);
        mRobot.Move(30 * forward, 20 * left, -10 * mouse.Y, -5 * mouse.X, UnderpanMode.UnderpanModeYawFollow);
        if (Scene.Platform.Window is not { } window) return;
        if (input.WentDown(Key.Escape)) window.Pointer = PointerMode.Free;
        else if (input.IsHeld(Key.MouseLeft)) window.Pointer = PointerMode.Locked;

        // Of two keys that are held together the second one counts
        int Way(Key one, Key other) =>
            input.IsHeld(other) ? -1
            : input.IsHeld(one) ? 1
            : 0;
    }

    IEnumerator<Wait> Search()
    {
        while (true)
        {
            if (mTarget is null || !IsPrey(mTarget)) Choose();
            yield return Wait.Seconds(0.5f);
        }
    }

    void Choose()
    {
        mTarget = Scene.All<VirtualRobot>().LastOrDefault(other => other != mRobot && IsPrey(other));
        mPlates = mTarget is null ? [] : [.. mTarget.Node.GetAll<VirtualArmor>()];
    }

    bool IsPrey(VirtualRobot other) =>
        !other.Destroyed && other.HP > 0 && Vector3.Distance(Node.WorldPosition, other.Node.WorldPosition) < Range;

    /// <summary>Turns to the nearest plate, as high as the bead will fall, and fires when it is lined up.</summary>
    void Hunt()
    {
        float aside = 0, up = 0;
        bool hunts = mTarget is { Destroyed: false };
        if (hunts)
        {
            var muzzle = mRobot.Machine.Muzzle;
            var way = Nearest(muzzle.WorldPosition) - muzzle.WorldPosition;
            aside = MathHelpers.AngleSigned(muzzle.Forward with { Y = 0 }, way with { Y = 0 }, Vector3.UnitY);
            float far = new Vector2(way.X, way.Z).Length(), seconds = far / VirtualBullet.Speed;
            up = float.RadiansToDegrees(MathF.Atan2(way.Y + Physics.Gravity / 2 * seconds * seconds, far)) - mRobot.Machine.Attitude.Pitch;
        }
        mRobot.Move(0, 0, -0.1f * up, -0.1f * aside, UnderpanMode.UnderpanModeYawFollow);
        mRobot.Fire(hunts && Math.Abs(aside) < Sure ? 1 : 0);
    }

    Vector3 Nearest(Vector3 place)
    {
        var nearest = new Vector3(float.PositiveInfinity);
        foreach (var plate in mPlates)
            if (Vector3.Distance(place, plate.Node.WorldPosition) < Vector3.Distance(place, nearest)) nearest = plate.Node.WorldPosition;
        return nearest;
    }
}
