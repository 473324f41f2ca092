using System.Numerics;
using Engine;

namespace Wheelhouse.Cockpit;

/// <summary>The box of one marker: it lies on the marker with its distance, and fades when the marker is lost.</summary>
public sealed class VisionRectMarker : VisionRect
{
    /// <summary>How much of its opacity a fading box loses in a second.</summary>
    const float FadeRate = 2;

    /// <summary>A box posed by <see cref="VisionRect.SetPose"/> stands so much wider than its marker.</summary>
    const float PosedScale = 1.1f;

    [At(".")] readonly CanvasGroup mGroup = null!;
    [At("Marker/Distance")] readonly Text mDistanceText = null!;
    [At("Marker/Image")] readonly Node mPicture = null!;
    int mDistance, mShownDistance = -1;
    bool mFades;

    public int MarkerID { get; set; }

    public Marker_Status Status
    {
        get;
        set
        {
            field = value;
            if (value == Marker_Status.Lost) Hide();
            else if (value == Marker_Status.Mirage) ShowMirage();
            else if (value == Marker_Status.Detected) ShowRect();
        }
    } = Marker_Status.Lost;

    /// <summary>Takes a report. The box goes there when its status is set to detected.</summary>
    public void SetMarker(Vector2 position, Vector2 size, VisionDrawType drawType, Vector2 videoArea, int centimetres)
    {
        if (!SetTarget(position, size, drawType, videoArea)) return;
        StopGliding();
        SetInfo(centimetres);
        mFades = false;
    }

    public void SetInfo(int centimetres) => mDistance = centimetres;

    /// <summary>Puts the box right where its marker was reported, without gliding.</summary>
    public void ShowRect()
    {
        Node.Pos = mTarPos;
        Node.Size = mTarScale;
        Node.Active = true;
        if (!Running) return;
        mGroup.Alpha = 1;
        ShowDistance();
    }

    /// <summary>Begins to fade, unless the box is hidden anyway.</summary>
    public void ShowMirage()
    {
        mFades = Running;
        if (mFades) mGroup.Alpha = 1;
    }

    /// <summary>Marks the box as the one that is aimed at.</summary>
    public void ShowImage(bool show)
    {
        if (Running) mPicture.Active = show;
    }

    protected override void AdjustPose(VisionDrawType drawType)
    {
        base.AdjustPose(drawType);
        if (drawType != VisionDrawType.Marker) return;
        mTarScale *= PosedScale;
        if (Running) ShowDistance();
    }

    /// <summary>A box that is posed while it fades is seen again, and gets its whole time.</summary>
    protected override void StartGliding()
    {
        base.StartGliding();
        mFades = false;
        if (Running) mGroup.Alpha = 1;
    }

    protected override void OnEnable() => mPicture.Active = false;

    protected override void OnUpdate(float seconds)
    {
        base.OnUpdate(seconds);
        if (!mFades) return;
        mGroup.Alpha -= FadeRate * seconds;
        if (mGroup.Alpha <= 0) Status = Marker_Status.Lost;
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        mFades = false;
    }

    /// <summary>Writes the distance only when it has changed, because a new text costs memory in every frame.</summary>
    void ShowDistance()
    {
        if (mDistance == mShownDistance) return;
        mShownDistance = mDistance;
        mDistanceText.Value = $"{mDistance}cm";
    }
}
