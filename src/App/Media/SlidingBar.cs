using System.Numerics;
using Engine;

namespace Wheelhouse.Media;

/// <summary>A bar of controls that slides out over the upper or lower edge of the screen, whichever its pivot lies on.</summary>
public sealed class SlidingBar : Component
{
    const float Seconds = 0.3f, Beyond = 4;

    bool isAway;

    Vector2 Place => new(Node.Pos.X, !isAway ? 0 : (Node.Height + Beyond) * (2 * Node.Pivot.Y - 1));

    /// <summary>Slides the bar in or away; false when it is there already, or on its way.</summary>
    public bool Slide(bool away, Action? arrived = null)
    {
        if (away == isAway) return false;
        isAway = away;
        Scene.Tweens.Stop(Node);
        var move = Scene.Tweens.Move(Node, Place, Seconds);
        if (arrived is not null) move.Then(arrived);
        return true;
    }

    public void Jump(bool away)
    {
        isAway = away;
        Scene.Tweens.Stop(Node);
        Node.Pos = Place;
    }
}
