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
    const float FlashRate = 10, FlashScale = 1.5f, SearchSeconds = 0.25f;

    [At("reticleA")] readonly AimMark mReticleA = null!;
    [At("reticleB")] readonly AimMark mReticleB = null!;
    AimMark mCurrReticle = null!;
    ReticleType mType;
    Color mReticleCol;

    /// <summary>
    /// Where the blaster hits, from the picture's middle, each way from -1 to 1; and the factor by which a zoomed picture moves that
    /// outwards.
    /// </summary>
    Vector2 mReticleOffeset;
    float mFactor = 1;

    int mZoom = 100;
    float mFlash;

    /// <summary>The reticle's colour in the moment of a shot.</summary>
    public Color Shot { get; set; }

    public void SetReticleType(int form)
    {
        mType = (ReticleType)form;
        mCurrReticle = mType == ReticleType.RT_Cross ? mReticleB : mReticleA;
        mReticleA.Node.Active = mCurrReticle == mReticleA;
        mReticleB.Node.Active = mCurrReticle == mReticleB;
        Announce();
    }

    /// <param name="value">In percent; below 100 in tenths.</param>
    public void SetZoomReticle(int value)
    {
        mZoom = value < 100 ? value * 10 : value;
        mFactor = (400 - mZoom) / 300f;
        Announce();
    }

    public void SetReticleOffset(Vector2 value)
    {
        mReticleOffeset = value;
        mFactor = mZoom / 100f;
        Announce();
    }

    /// <summary>A frame task for a page that can't wait for the robot to tell where it hits: asks, once there is a picture.</summary>
    public IEnumerator<Wait> Connect()
    {
        while (ControllerFactory.IsSimulated && !Scene.All<VirtualCamera>().Any()) yield return Wait.Seconds(SearchSeconds);
        ControllerFactory.Current.PullValue(ZylKeys.ZylVyrmekSystemSightBeadPosition, OnSightPositionUpdate);
    }

    protected override void OnCreate()
    {
        mReticleCol = mReticleB.Color;
        SetReticleType(UserSettings.ReticleType.Value);
        this.Watch(UserSettings.ReticleType, SetReticleType);
        this.Watch(UserSettings.FPVFullDisplay, SetFPVSize);
        this.Bus(Event_RobotFire, OnRobotFire);
        this.Bus(Event_RobotCameraDigitalZoom, OnRobotCameraDigitalZoom);
        this.Bus(ElementEventID.Event_SafeModeLock, OnSafeModeChange);
        this.Robot(ZylKeys.ZylVyrmekSystemSightBeadPosition, OnSightPositionUpdate);
    }

    protected override void OnLateUpdate(float seconds)
    {
        Place();
        mCurrReticle.Color = Color.Mix(mReticleCol, Shot, mFlash);
        mCurrReticle.Node.Scale = new(new Vector2(float.Lerp(1, FlashScale, mFlash)), 1);
        mFlash = mFlash.Towards(0, FlashRate * seconds);
    }

    void OnRobotFire() => mFlash = 1;
    void OnRobotCameraDigitalZoom(int percent) => SetZoomReticle(percent);
    void OnSafeModeChange(bool locked) => mCurrReticle.Node.Active = !locked;
    void OnSightPositionUpdate(Vector2 place) => SetReticleOffset(place);

    /// <summary>Places the reticle anew for the zoom. The node itself gets its size from its <see cref="VideoArea"/>.</summary>
    void SetFPVSize(bool fullDisplay) => mFactor = mZoom / 100f;

    void Place() => mReticleA.Node.Pos = mReticleB.Node.Pos = mReticleOffeset * Node.Size / 2 * mFactor;

    void Announce()
    {
        Place();
        EventMachine.SendEvent(Event_ReticleTypeChange, mType, mCurrReticle.Node);
    }
}
