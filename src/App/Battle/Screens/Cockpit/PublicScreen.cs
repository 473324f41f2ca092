/*
 * Shows each EventID_PublicScreenInfo as a visible clone of the hidden cell for its kind, queued
 * in order of arrival. When the queue grows too long, PushOut takes the oldest out of the layout
 * and fades it, and IScrollPublicScreen slides the others into the gap.
 */
using System.Numerics;
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Battle;

/// <summary>The newest notices of a match, the latest below. They are copies of its hidden children "Cell0" to "Cell11".</summary>
public sealed class PublicScreen : Component
{
    const int Most = 3;
    const float SlideSeconds = 0.3f;

    [At(".")] readonly Stack list = null!;
    readonly Queue<Node> notices = [];

    protected override void OnCreate()
    {
        Node.Pos -= new Vector2(GlobeValue.NotchHeight, 0);
        this.Bus(BattleEventID.EventID_PublicScreenInfo, OnPublicScreenInfo);
    }

    void OnPublicScreenInfo(BattlePublicScreenInfoType kind, string name, Color color, string? otherName, Color? otherColor)
    {
        Debuger.LogWarning($"ViewBattleFPV----->OnPublicScreenInfo:{kind}");
        var notice = Node[$"Cell{(int)kind}"].Clone();
        notice.Name = $"{kind}";
        notice.Active = true;
        notice.Get<Text>("NameTextA").Value = name;
        notice.Get<Image>("ColorA").Color = color;
        // The second name and colour are optional, each hidden on its own when null.
        notice["NameTextB"].Active = otherName is not null;
        notice["ColorB"].Active = otherColor is not null;
        notice.Get<Text>("NameTextB").Value = otherName ?? "";
        notice.Get<Image>("ColorB").Color = otherColor ?? default;
        notices.Enqueue(notice);
        // A fourth notice makes the count 4 and pushes out one, so 3 stay queued.
        if (notices.Count > Most) PushOut(notices.Dequeue());
    }

    void PushOut(Node oldest)
    {
        // Exactly the distance by which the list closes up without this notice, so the padding can
        // make up for it.
        float step = oldest.Height + list.Spacing;
        oldest.IgnoreLayout = true;
        Scene.Tweens.Move(oldest, oldest.Pos + new Vector2(0, step), SlideSeconds);
        Scene.Tweens.Fade(oldest.Get<CanvasGroup>()!, 0, SlideSeconds).Then(oldest.Destroy);
        IScrollPublicScreen(step);
    }

    /// <summary>The list closes the gap at once, so a padding that shrinks lets the others slide.</summary>
    void IScrollPublicScreen(float step)
    {
        // An earlier slide may still run, and both would write the padding.
        Scene.Tweens.Stop(this);
        Scene.Tweens.Run(this, SlideSeconds, part => list.Padding = new(0, step * (1 - part), 0, 0));
    }
}
