/*
 * Decides from the drawn marker boxes and the reticle what is aimed at, and turns a shot into a
 * hit. The reticle arrives first by event; after that each finished drawing of boxes updates
 * aimed, and OnFire uses what the last drawing left there. A hit shows its effects and is sent on
 * as ShotTarget with the marker's id.
 */
using System.Numerics;
using Engine;
using Wheelhouse.Cockpit;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Frame.CommonEventID;

namespace Wheelhouse.Play;

/// <summary>The beam hits the marker whose box holds the reticle when the robot fires. Its node is as large as the picture.</summary>
public sealed class IrShootMarker : Component
{
    const int NoMarker = -1;
    const string markAimedAudio = "tap", hitAudio = "hit_given";

    /// <summary>Seconds for which a marker that was hit can't be aimed at, and the hit mark shows.</summary>
    const float BlockSeconds = 0.5f;

    [At("Frag")] readonly Node fragments = null!;
    Subscriptions subscriptions = null!;
    Node? realReticle, reticleEffect;
    VisionRectMarker? aimed;
    int shotMarkId;
    double blockedUntil;

    /// <summary>The colour of the reticle while it is on a marker.</summary>
    public Color OnTarget { get; set; }

    int aimedMarkId => aimed?.MarkerID ?? NoMarker;

    protected override void OnCreate() => subscriptions = new(ControllerFactory.Current);

    protected override void OnEnable()
    {
        aimed = null;
        shotMarkId = NoMarker;
        subscriptions.Bus(Event_UIView_DrawRectFinish, OnRectDrawn);
        subscriptions.Bus(Event_RobotFire, OnFire);
        // Has to be subscribed before the assignment below, whose announcement supplies
        // realReticle. Without a reticle OnRectDrawn returns at once and nothing can be aimed at.
        subscriptions.Bus(Event_ReticleTypeChange, UpdateReticle);
        // The reticle announces itself whenever its setting is assigned
        UserSettings.ReticleType.Value = UserSettings.ReticleType.Value;
    }

    protected override void OnDisable()
    {
        subscriptions.Dispose();
        reticleEffect?.Active = false;
    }

    void UpdateReticle(ReticleType type, Node reticle)
    {
        // Only the first reticle is taken, so later announcements don't add more copies.
        if (realReticle is not null) return;
        realReticle = reticle;
        reticleEffect = reticle.Clone(Node);
        reticleEffect.Name = "ReticleEffect";
        reticleEffect.Active = false;
        reticleEffect.Scale = Vector3.One;
        reticleEffect.Get<Graphic>()!.Color = OnTarget;
    }

    void OnRectDrawn(List<VisionRectMarker> boxes)
    {
        if (realReticle is null) return;
        var box = FirstAt(boxes, realReticle.Pos);
        reticleEffect!.Pos = realReticle.Pos;
        reticleEffect.Active = box is not null;
        // The same aim as before needs no message or sound. An empty list goes on regardless, and
        // tells of NoMarker when nothing was aimed at.
        if (box == aimed && boxes.Count > 0) return;
        // Sent before aimed changes, because aimedMarkId must still give the marker that is being
        // left.
        EventMachine.SendEvent(VisionDetectionEvent.VDEvent_ShowImage, aimedMarkId, false);
        aimed = box;
        if (box is null) return;
        EventMachine.SendEvent(VisionDetectionEvent.VDEvent_ShowImage, box.MarkerID, true);
        Scene.PlaySound(markAimedAudio);
    }

    VisionRectMarker? FirstAt(List<VisionRectMarker> boxes, Vector2 point)
    {
        // Where boxes overlap, the first in the list wins. The point must lie inside, not on the
        // edge: a box of 40 by 20 at (100, 50) holds (119, 55), but not (120, 50).
        foreach (var box in boxes)
            if (box.Node.Active && !IsBlocked(box) && Vector2.LessThanAll(Vector2.Abs(point - box.Node.Pos), box.Node.Size / 2)) return box;
        return null;
    }

    /// <summary>
    /// Only the marker hit last is blocked; a hit on another takes its place and frees it.
    /// </summary>
    bool IsBlocked(VisionRectMarker box) => box.MarkerID == shotMarkId && Scene.Time < blockedUntil;

    void OnFire()
    {
        // aimed stays set after a hit until the next drawing, so without the second check quick
        // shots would count the same marker again.
        if (aimed is not { } box || IsBlocked(box)) return;
        shotMarkId = box.MarkerID;
        blockedUntil = Scene.Time + BlockSeconds;
        Scene.PlaySound(hitAudio);
        // Hidden at once instead of at the next drawing.
        reticleEffect!.Active = false;

        var explosion = fragments.Clone();
        explosion.Name = "Explosion";
        explosion.Pos = box.Node.Pos;
        explosion.Active = true;
        // The pieces are scaled to the box, and Burst also sees to it that the copy is destroyed.
        explosion.Get<Fragments>()!.Burst(box.Node.Size);
        var mark = realReticle!.Parent!["hitMark"].Clone(Node);
        mark.Pos = realReticle.Pos;
        mark.Active = true;
        mark.Destroy(after: BlockSeconds);

        EventMachine.SendEvent(IrShootMarkerEvent.IrShootMarkerEventID_ShotTarget, box.MarkerID);
    }
}
