using System.Numerics;

namespace Engine;

/// <summary>Finds the widget to which one would expect an arrow to lead: near, and rather straight ahead than aside.</summary>
static class FocusSearch
{
    /// <summary>The cost of a last resort: more than any way on a screen, so that it is taken only where there is nothing else.</summary>
    const float LastResort = 1e5f;

    /// <summary>What a pixel aside costs, where one straight ahead costs 1, and what one between the middles adds.</summary>
    const float Aside = 3, Middle = 0.1f;

    public static IFocus? Nearest(Items<IFocus> widgets, IFocus from, Vector2 direction)
    {
        IFocus? nearest = null;
        float best = float.MaxValue;
        foreach (var widget in widgets)
        {
            if (widget == from || IsScrolledAway(widget, from)) continue;
            // A button inside a field is the next thing on its side of it
            bool isPart = widget.Node.Parent == from.Node || from.Node.Parent == widget.Node;
            if (isPart && Vector2.Dot(BetweenMiddles(from, widget), direction) > 1) return widget;
            float cost = Cost(from, widget, direction);
            if (cost >= best) continue;
            best = cost;
            nearest = widget;
        }
        return nearest;
    }

    /// <summary>A list is entered by a row that shows, not by one that is scrolled away beneath the list's neighbours.</summary>
    static bool IsScrolledAway(IFocus widget, IFocus from)
    {
        var list = widget.Node.GetInParents<ScrollRect>();
        if (list is null || list == from.Node.GetInParents<ScrollRect>()) return false;
        var gap = Gap(list.Node.ScreenBounds, widget.Node.ScreenBounds);
        return gap.X >= 0 || gap.Y >= 0;
    }

    /// <summary>How far the way is; infinite to what doesn't lie in this direction.</summary>
    static float Cost(IFocus from, IFocus to, Vector2 direction)
    {
        var (own, other) = (from.Node.ScreenBounds, to.Node.ScreenBounds);
        // To the right of a wide widget is what reaches further, not the end of the row below
        if (Reach(other) <= Reach(own) + 1) return float.PositiveInfinity;
        Vector2 along = Vector2.Abs(direction), across = new(along.Y, along.X);
        var (gap, middles) = (Gap(own, other), BetweenMiddles(from, to));
        float ahead = Vector2.Dot(middles, direction), gapAhead = Vector2.Dot(gap, along);
        if (ahead <= 1 || gapAhead < -Vector2.Dot(own.High - own.Low, along) / 2) return float.PositiveInfinity;

        float cost = Math.Max(0, gapAhead) + Aside * Math.Max(0, Vector2.Dot(gap, across));
        cost += Middle * (ahead + Math.Abs(Vector2.Dot(middles, across)));
        // Up and down leave a list only at its ends
        var list = from.Node.GetInParents<ScrollRect>();
        bool leavesList = list is { Vertical: true } && direction.Y != 0 && list != to.Node.GetInParents<ScrollRect>();
        return leavesList ? cost + LastResort : cost;

        float Reach((Vector2 Low, Vector2 High) bounds) => Vector2.Dot(direction.X + direction.Y > 0 ? bounds.High : bounds.Low, direction);
    }

    static Vector2 BetweenMiddles(IFocus from, IFocus to)
    {
        var (own, other) = (from.Node.ScreenBounds, to.Node.ScreenBounds);
        return (other.Low + other.High - own.Low - own.High) / 2;
    }

    /// <summary>How far two rectangles are apart, across and up; negative where they overlap.</summary>
    static Vector2 Gap((Vector2 Low, Vector2 High) one, (Vector2 Low, Vector2 High) other) =>
        Vector2.Max(one.Low - other.High, other.Low - one.High);
}
