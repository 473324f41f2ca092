using System.Numerics;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Cockpit;

namespace Wheelhouse.Battle;

/// <summary>Lays a copy of its first, hidden child over a marker that was caught. Its node is as large as the picture.</summary>
public sealed class MarkerEffect : Component
{
    const float PunchSeconds = 0.2f, FlightSeconds = 0.6f, FadeSeconds = 0.3f, ArrivingWidth = 60;

    /// <summary>The copy jumps, then shrinks on its way to another node.</summary>
    public Node FlyTo(ZylVisionRect marker, Node target, Action arrived)
    {
        var copy = Place(marker, punch: 0.1f);
        var goal = Node.ToLocal(new(target.WorldPosition.X, target.WorldPosition.Y));
        Scene.Tweens.ScaleTo(copy, ArrivingWidth / copy.Width, FlightSeconds).After(PunchSeconds);
        Scene.Tweens.Move(copy, goal, FlightSeconds).After(PunchSeconds).With(Eases.SineInOut).Then(copy.Destroy).Then(arrived);
        return copy;
    }

    /// <summary>The copy jumps, then fades where it is.</summary>
    public void Flash(ZylVisionRect marker)
    {
        var copy = Place(marker, punch: 0.2f);
        Scene.Tweens.Fade(copy.Get<CanvasGroup>()!, 0.2f, FadeSeconds).After(PunchSeconds);
        Scene.Tweens.ScaleTo(copy, 0.4f, FadeSeconds).After(PunchSeconds).Then(copy.Destroy);
    }

    Node Place(ZylVisionRect marker, float punch)
    {
        var copy = Node.Children[0].Clone();
        copy.Pos = marker.Position() * Node.Size;
        copy.Size = Vector2.Max(marker.Size() * Node.Size, Vector2.One);
        copy.Active = true;
        Scene.Tweens.Punch(copy, punch, PunchSeconds);
        return copy;
    }
}
