using System.Numerics;
using Engine;

namespace Wheelhouse.Cockpit;

/// <summary>The box of one marker: it lies on the marker with its distance, and fades when the marker is lost.</summary>
public sealed class VisionRectMarker : VisionRect
{
    const float FadeRate = 2, PosedScale = 1.1f;

    [At(".")] readonly CanvasGroup mGroup = null!;
    [At("Marker/Distance")] readonly Text mDistanceText = null!;
    [At("Marker/Image")] readonly Node mPicture = null!;
    [At("Marker/Image/Plate/Sign")] readonly MarkerSign mSign = null!;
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

    public void ShowRect()
    {
        (Node.Pos, Node.Size, Node.Active) = (mTarPos, mTarScale, true);
        if (!Running) return;
        mGroup.Alpha = 1;
        ShowDistance();
    }

    public void ShowMirage()
    {
        mFades = Running;
        if (mFades) mGroup.Alpha = 1;
    }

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

    protected override void StartGliding() => ShowRect1();

    protected override void OnEnable() => (mPicture.Active, mSign.MarkerID) = (false, MarkerID);

    protected override void OnUpdate(float seconds)
    {
        base.OnUpdate(seconds);
        if (mFades) Mirage(seconds);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        mFades = false;
    }

    /// <summary>A box that is posed while it fades is seen again, and gets its whole time.</summary>
    void ShowRect1()
    {
        base.StartGliding();
        mFades = false;
        if (Running) mGroup.Alpha = 1;
    }

    void Mirage(float seconds)
    {
        if ((mGroup.Alpha -= FadeRate * seconds) <= 0) Status = Marker_Status.Lost;
    }

    void ShowDistance()
    {
        if (mShownDistance != mDistance) mDistanceText.Value = $"{mShownDistance = mDistance}cm";
    }
}
