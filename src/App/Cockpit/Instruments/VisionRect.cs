using System.Numerics;
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Cockpit;

/// <summary>A box that glides after something the robot sees, and goes when it hears no more of it. A tap on it is told.</summary>
public sealed class VisionRect : Component, IClick
{
    public const int Free = -1;
    const float Life = 0.5f, GlideRate = 20;

    /// <summary>The children that show the looks, in the order of <see cref="VisionDrawType"/>.</summary>
    static readonly string[] looks = ["Nvalid", "HeadAndShoulderStandy", "Follow_1", "Follow_2", "Aimbot_1", "Aimbot_2"];

    Vector2 targetPos, targetSize, area;
    VisionDrawType type;
    float clock;

    /// <summary>What it shows, by the number that follows a thing from report to report.</summary>
    public int ID { get; private set; } = Free;

    public void Show(int id) => (ID, Node.Active) = (id, true);

    public void Hide() => (ID, Node.Active) = (Free, false);

    /// <param name="position">From the picture's middle in parts of its size, y up; (-1, -1) says nothing.</param>
    public void SetPose(Vector2 position, Vector2 size, VisionDrawType drawType, Vector2 videoArea)
    {
        if (position == -Vector2.One) return;
        (type, targetPos, targetSize, area, clock) = (drawType, position * videoArea, size * videoArea, videoArea, Life);
        // The ring of someone who is followed lies around the upper body
        if (type == VisionDrawType.Follow_2) (targetPos.Y, targetSize.Y) = (targetPos.Y + targetSize.Y / 4, targetSize.X);
        for (int i = 0; i < looks.Length; i++) Node[looks[i]].Active = i == (int)type;
    }

    void IClick.Click(PointerEvent e) =>
        EventMachine.SendEvent(CommonEventID.Event_UIView_Pointrect, targetPos / area + new Vector2(0.5f), (int)type);

    protected override void OnUpdate(float seconds)
    {
        float part = Math.Min(1, GlideRate * seconds);
        (Node.Pos, Node.Size) = (Vector2.Lerp(Node.Pos, targetPos, part), Vector2.Lerp(Node.Size, targetSize, part));
        if ((clock -= seconds) < 0) Hide();
    }
}
