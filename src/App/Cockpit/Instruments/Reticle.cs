using System.Numerics;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Frame.CommonEventID;

namespace Wheelhouse.Cockpit;

/// <summary>Shows where the blaster hits, flashes with each shot, and is gone while the safety lock holds the fire.</summary>
public sealed class Reticle : Component
{
    const float FlashRate = 10, FlashScale = 1.5f;

    [At("reticleA")] readonly AimMark round = null!;
    [At("reticleB")] readonly AimMark cross = null!;
    AimMark current = null!;
    ReticleType type;
    Color rest;

    /// <summary>From the picture's middle, each way from -1 to 1; and how many times of that the reticle stands out.</summary>
    Vector2 offset;
    float factor = 1;

    int zoom = 100;
    float flash;

    /// <summary>Its colour in the moment of a shot.</summary>
    public Color Shot { get; set; }

    public void SetReticleType(int form)
    {
        type = (ReticleType)form;
        current = type == ReticleType.RT_Cross ? cross : round;
        (round.Node.Active, cross.Node.Active) = (current == round, current == cross);
        Announce();
    }

    /// <param name="value">In percent; below 100 in tenths.</param>
    public void SetZoomReticle(int value)
    {
        zoom = value < 100 ? value * 10 : value;
        factor = (400 - zoom) / 300f;
        Announce();
    }

    public void SetReticleOffset(Vector2 value)
    {
        (offset, factor) = (value, zoom / 100f);
        Announce();
    }

    protected override void OnCreate()
    {
        rest = cross.Color;
        var form = SettingManager.GetSettingData("Display", "ReticleType")!;
        SetReticleType(form.GetValue<int>());
        this.Watch(form, value => SetReticleType((int)value!));
        this.Watch(SettingManager.GetSettingData("Display", "FPVFullDisplay")!, _ => factor = zoom / 100f);
        this.Bus(Event_RobotFire, _ => flash = 1);
        this.Bus(Event_RobotCameraDigitalZoom, (int percent) => SetZoomReticle(percent));
        this.Bus(ElementEventID.Event_SafeModeLock, (bool locked) => current.Node.Active = !locked);
        this.Robot(ZylKeys.ZylVyrmekSystemSightBeadPosition, (Vector2 place) => SetReticleOffset(place));
    }

    protected override void OnLateUpdate(float seconds)
    {
        Place();
        current.Color = Color.Mix(rest, Shot, flash);
        current.Node.Scale = new(new Vector2(float.Lerp(1, FlashScale, flash)), 1);
        flash = flash.Towards(0, FlashRate * seconds);
    }

    void Place() => round.Node.Pos = cross.Node.Pos = offset * Node.Size / 2 * factor;

    void Announce()
    {
        Place();
        EventMachine.SendEvent(Event_ReticleTypeChange, type, current.Node);
    }
}
