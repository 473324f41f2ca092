using System.Numerics;
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Cockpit;

/// <summary>A box around something seen, in one of several looks. It reports a tap on it.</summary>
public class VisionRect : GlidingBox, IClick
{
    public const int Free = -1;

    /// <summary>The children that show the looks, in the order of <see cref="VisionDrawType"/>. Only marker boxes have the last.</summary>
    static readonly string[] looks = ["Nvalid", "HeadAndShoulderStandy", "Follow_1", "Follow_2", "Aimbot_1", "Aimbot_2", "Marker"];

    Vector2 mFPVSize;
    VisionDrawType mDrawType;

    /// <summary>The number that follows the thing in this box from report to report.</summary>
    public int mID { get; private set; } = Free;

    public void Show(int id)
    {
        mID = id;
        Node.Active = true;
    }

    public override void Hide()
    {
        mID = Free;
        Node.Active = false;
    }

    /// <param name="position">From the picture's middle in parts of its size, y up; (-1, -1) says nothing.</param>
    public void SetPose(Vector2 position, Vector2 size, VisionDrawType drawType, Vector2 videoArea)
    {
        if (!SetTarget(position, size, drawType, videoArea)) return;
        AdjustPose(drawType);
        if (!IsGliding) Node.Pos = mTarPos;   // a box that is used again must not fly over from its last thing
        StartGliding();
    }

    public void Tap() =>
        EventMachine.SendEvent(CommonEventID.Event_UIView_Pointrect, mTarPos / mFPVSize + new Vector2(0.5f), (int)mDrawType);

    void IClick.Click(PointerEvent e) => Tap();

    protected bool SetTarget(Vector2 position, Vector2 size, VisionDrawType drawType, Vector2 videoArea)
    {
        if (!SetTarget(position, size, videoArea)) return false;
        mDrawType = drawType;
        mFPVSize = videoArea;
        // An empty box stands for "nobody" and must not be seen flying into its corner
        for (int i = 0; i < looks.Length; i++) Node.Find(looks[i])?.Active = i == (int)mDrawType && size != default;
        return true;
    }

    /// <summary>The ring of someone who is followed lies around the upper body.</summary>
    protected virtual void AdjustPose(VisionDrawType drawType)
    {
        if (drawType == VisionDrawType.Follow_2)
        {
            mTarPos += new Vector2(0, mTarScale.Y / 4);
            mTarScale = new(mTarScale.X);
        }
    }
}
