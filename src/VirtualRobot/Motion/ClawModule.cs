using System.Numerics;
using Engine;
using Wheelhouse.Bridge;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>The claw, where the configuration gives the robot one. It moves as it was last told until it reaches a limit.</summary>
public sealed class ClawModule : RobotModule
{
    const float SecondsForFullTravel = 1;

    readonly bool fitted = Configuration.Current.VirtualClaw;

    /// <summary>X opens and Y lifts: the speed from -1 to 1, the position from 0 to 1.</summary>
    Vector2 speed, position;

    internal override void OnCreate()
    {
        RefuseIf(ZylVyrmekClawCtrl, () => !fitted);
        On(ZylVyrmekClawCtrl, payload => speed = new(Channel(payload.Number), Channel(payload.Number >> 16)));
    }

    internal override void OnStart()
    {
        if (!fitted) return;
        Keys.DeclareConnection(ZylVyrmekClawConnection);
        var devices = Keys.Get<ZylListParamValue>(ZylVyrmekSystemWorkingDevices);
        devices.list.Add((int)ZylRobotDeviceType.Claw);
        Keys.Set(ZylVyrmekSystemWorkingDevices, devices);
        ReportLimits();
    }

    internal override void OnBodyCreated() => Body.Model.Claw = fitted;

    internal override void OnLink(bool up) => speed = default;

    internal override void OnUpdate()
    {
        var next = Vector2.Clamp(position + speed * Scene.FrameSeconds / SecondsForFullTravel, Vector2.Zero, Vector2.One);
        if (next == position) return;
        Body.Model.ClawOpen = next.X;
        Body.Model.ClawLift = next.Y;
        position = next;
        ReportLimits();
    }

    void ReportLimits() => Keys.Set(ZylVyrmekClawStatus, new ZylClawStatusParamValue
    {
        isOpenBlocked = position.X == 1,
        isCloseBlocked = position.X == 0,
        isMoveUpReachMaxLimit = position.Y == 1,
        isMoveDownReachMaxLimit = position.Y == 0,
    });

    /// <summary>The lowest 16 bits, which rest at 1024 and reach 660 each way, as a stick does.</summary>
    static float Channel(ulong? bits) => Math.Clamp(((ushort)(bits ?? 1024) - 1024) / 660f, -1, 1);
}
