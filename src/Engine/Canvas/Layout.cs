using System.Numerics;

namespace Engine;

/// <summary>
/// Sizes and places what depends on content. First widths from the inside out, then across from the outside in, then heights the same way,
/// so that a text knows its width before it says how high it is.
/// </summary>
public static class Layout
{
    /// <summary>Lays out a node and everything below it now.</summary>
    public static void Rebuild(Node node)
    {
        bool within = node.Scene.Arranging;
        node.Scene.Arranging = true;
        try
        {
            Measure(node, 0);
            Arrange(node, 0);
            Measure(node, 1);
            Arrange(node, 1);
        }
        finally { node.Scene.Arranging = within; }
    }

    /// <summary>A node's content or size changed: it is laid out again at the end of the frame, with the stacks around it.</summary>
    internal static void Changed(Node node)
    {
        if (node.Canvas is null || node.Scene.Arranging) return;
        var top = node;
        while (top.Parent is { } parent && (parent.Get<Stack>() ?? (object?)parent.Get<Fit>()) is not null) top = parent;
        node.Scene.Unarranged.Add(top);
    }

    internal static void Step(Scene scene)
    {
        if (scene.Unarranged.Count == 0) return;
        foreach (var node in scene.Unarranged)
            if (node.Shown && !HasWaitingParent(node)) scene.Try(node, Rebuild);
        scene.Unarranged.Clear();
    }

    static bool HasWaitingParent(Node node)
    {
        for (var above = node.Parent; above is not null; above = above.Parent)
            if (node.Scene.Unarranged.Contains(above)) return true;
        return false;
    }

    /// <summary>Gives every node below, then this one, the size its content wants, along one axis.</summary>
    static void Measure(Node node, int axis)
    {
        foreach (var child in node.Children)
            if (child.Active) Measure(child, axis);
        if (node.Get<Fit>() is not { Enabled: true } fit || !(axis == 0 ? fit.Width : fit.Height)) return;
        float wanted = node.Get<Stack>() is { } stack ? Wanted(node, stack, axis)
            : node.Get<IContent>() is not { } content ? node.Size[axis]
            : axis == 1 ? content.WantedHeight(node.Width)
            : fit.Even && content is Text text ? text.EvenWidth(fit.MaxWidth) : content.WantedWidth;
        var (min, max) = axis == 0 ? (fit.MinWidth, fit.MaxWidth) : (fit.MinHeight, fit.MaxHeight);
        float before = node.Size[axis], now = Math.Clamp(wanted, min, max > 0 ? Math.Max(min, max) : float.MaxValue);
        Resize(node, axis, now);
        // It grows away from the edge it hangs on.
        float edge = (node.AnchorMin[axis] + node.AnchorMax[axis]) / 2;
        node.Pos = With(node.Pos, axis, node.Pos[axis] + (node.Pivot[axis] - edge) * (now - before));
    }

    static float Wanted(Node node, Stack stack, int axis)
    {
        float padding = axis == 0 ? stack.Padding.X + stack.Padding.Z : stack.Padding.Y + stack.Padding.W;
        if (stack.Columns > 0 && axis == 1) return padding + GridHeight(node, stack);
        bool along = axis == 1 == stack.Vertical;
        float sum = 0, largest = 0;
        int count = 0;
        foreach (var child in node.Children)
        {
            if (!Takes(child)) continue;
            float size = along && child.Flex > 0 ? 0 : child.Size[axis];
            sum += size;
            largest = Math.Max(largest, size);
            if (TakesRoom(child, axis)) count++;
        }
        return padding + (along ? sum + stack.Spacing * Math.Max(0, count - 1) : largest);
    }

    static void Arrange(Node node, int axis)
    {
        if (node.Get<Stack>() is { Enabled: true } stack)
        {
            if (stack.Columns > 0) ArrangeGrid(node, stack, axis);
            else if (axis == 1 == stack.Vertical) ArrangeAlong(node, stack, axis);
            else ArrangeAcross(node, stack, axis);
        }
        foreach (var child in node.Children)
            if (child.Active) Arrange(child, axis);
    }

    static void ArrangeAlong(Node node, Stack stack, int axis)
    {
        var (start, room) = Inside(node, stack, axis);
        float used = 0, flex = 0;
        int count = 0;
        foreach (var child in node.Children)
        {
            if (!Takes(child)) continue;
            if (TakesRoom(child, axis)) count++;
            flex += child.Flex;
            // A flexible child counts as nothing here, or it would grow with every layout.
            if (child.Flex == 0) used += child.Size[axis];
        }
        float left = room - used - stack.Spacing * Math.Max(0, count - 1);
        if (left < 0 && axis == 0) Narrow(node, -left);
        left = Math.Max(0, left);
        float at = start + (flex > 0 ? 0 : Offset(stack.Align, left));
        foreach (var child in node.Children)
        {
            if (!Takes(child)) continue;
            if (child.Flex > 0) Resize(child, axis, left * child.Flex / flex);
            Put(child, axis, at);
            if (TakesRoom(child, axis)) at += child.Size[axis] + stack.Spacing;
        }
    }

    /// <summary>
    /// Shrinks a row's children. Where the row is too short, the widest child that follows its content gives way; a text can shrink then.
    /// </summary>
    static void Narrow(Node node, float by)
    {
        Node? widest = null;
        foreach (var child in node.Children)
            if (Takes(child) && child.Get<Fit>() is { Width: true } && child.Width > (widest?.Width ?? 0)) widest = child;
        if (widest is not null) Resize(widest, 0, Math.Max(0, widest.Width - by));
    }

    static void ArrangeAcross(Node node, Stack stack, int axis)
    {
        var (start, room) = Inside(node, stack, axis);
        foreach (var child in node.Children)
        {
            if (!Takes(child)) continue;
            if (stack.Stretch) Resize(child, axis, room);
            Put(child, axis, start + Offset(stack.Cross, room - child.Size[axis]));
        }
    }

    static void ArrangeGrid(Node node, Stack stack, int axis)
    {
        var (start, room) = Inside(node, stack, axis);
        float width = (room - stack.Spacing * (stack.Columns - 1)) / stack.Columns, row = 0;
        int i = 0;
        foreach (var child in node.Children)
        {
            if (!Takes(child)) continue;
            int column = i++ % stack.Columns;
            if (axis == 0)
            {
                Resize(child, 0, width);
                Put(child, 0, start + column * (width + stack.Spacing));
                continue;
            }
            if (column == 0 && i > 1) start += row + stack.LineSpacing;
            if (column == 0) row = 0;
            if (stack.CellHeight > 0) Resize(child, 1, stack.CellHeight);
            row = Math.Max(row, child.Height);
            Put(child, 1, start);
        }
    }

    static float GridHeight(Node node, Stack stack)
    {
        float height = 0, row = 0;
        int i = 0;
        foreach (var child in node.Children)
        {
            if (!Takes(child)) continue;
            if (i % stack.Columns == 0)
            {
                height += row + (i > 0 ? stack.LineSpacing : 0);
                row = 0;
            }
            row = Math.Max(row, stack.CellHeight > 0 ? stack.CellHeight : child.Height);
            i++;
        }
        return height + row;
    }

    static bool Takes(Node child) => child is { Active: true, IgnoreLayout: false };

    /// <summary>Something of no size, such as an icon without a symbol, takes no spacing either.</summary>
    static bool TakesRoom(Node child, int axis) => child.Flex > 0 || child.Size[axis] > 0;

    static float Offset(Side side, float left) => side switch { Side.Start => 0, Side.Middle => left / 2, _ => left };

    static (float Start, float Room) Inside(Node node, Stack stack, int axis) => axis == 0
        ? (stack.Padding.X, node.Width - stack.Padding.X - stack.Padding.Z)
        : (stack.Padding.Y, node.Height - stack.Padding.Y - stack.Padding.W);

    static void Resize(Node node, int axis, float size) =>
        node.Size = axis == 0 ? new(size, node.Height) : new(node.Width, size);

    /// <summary>Places a child along one axis, counted from the parent's upper left corner.</summary>
    static void Put(Node child, int axis, float at)
    {
        var size = child.Size;
        float anchor = axis == 0 ? 0 : 1;
        float place = axis == 0 ? at + child.Pivot.X * size.X : -at - (1 - child.Pivot.Y) * size.Y;
        child.AnchorMin = With(child.AnchorMin, axis, anchor);
        child.AnchorMax = With(child.AnchorMax, axis, anchor);
        child.SizeDelta = With(child.SizeDelta, axis, size[axis]);
        child.Pos = With(child.Pos, axis, place);
    }

    static Vector2 With(Vector2 vector, int axis, float value)
    {
        vector[axis] = value;
        return vector;
    }
}
