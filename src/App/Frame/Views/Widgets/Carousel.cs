using System.Numerics;
using Engine;

namespace Wheelhouse.Frame;

/// <summary>Pages side by side below "Contents", turned by a swipe or by left and right, with a dot for each below "Dots".</summary>
public abstract class Carousel : Widget, IPress, IDrag
{
    const float PageSeconds = 0.5f, ReturnSeconds = 0.3f;

    static readonly Color dotNormalColor = new(204, 204, 204, 170), dotHiglihtColor = Color.White;

    [At("Contents")] readonly Node root = null!;
    [At("Dots")] readonly Node dots = null!;
    float startDragPosX, startTranPosX, arrangedStep;
    bool isDown;

    public int currentIndex { get; private set; }

    /// <summary>The distance from one page to the next, in units of the canvas.</summary>
    protected abstract Vector2 DeltaPos { get; }

    /// <summary>A swipe that is no longer than this springs back.</summary>
    protected abstract float Threshold { get; }

    protected float ScreenWidth => Node.Canvas!.Node.Width;

    Items<Node> dotObjs => dots.Children;

    /// <summary>Shows nothing under a pointer, since there is nothing to press here.</summary>
    public override void HoverBegin() { }

    public void PointerDown(PointerEvent e)
    {
        if (isDown || !Usable) return;
        isDown = true;
        startDragPosX = X(e);
        EndSlide();
    }

    public void DragBegin(PointerEvent e) { }
    public void DragEnd(PointerEvent e) { }

    public void Drag(PointerEvent e)
    {
        if (isDown) root.Pos = root.Pos with { X = startTranPosX + X(e) - startDragPosX };
    }

    public void PointerUp(PointerEvent e)
    {
        if (!isDown) return;
        isDown = false;
        float way = X(e) - startDragPosX;
        bool turns = Math.Abs(way) > Threshold && Turn(-Math.Sign(way), Math.Max(0, 1 - Math.Abs(way) / DeltaPos.X) * PageSeconds);
        if (!turns) Slide(startTranPosX, ReturnSeconds);
    }

    public override bool Take(Command command)
    {
        if (isDown || command is not (Command.Left or Command.Right)) return false;
        EndSlide();
        return Turn(command == Command.Left ? -1 : 1, PageSeconds);
    }

    protected override void OnCreate() => ShowDots();

    /// <summary>The pages stand a step apart, also after the window was resized.</summary>
    protected override void OnUpdate(float seconds)
    {
        if (arrangedStep == DeltaPos.X) return;
        EndSlide();
        arrangedStep = DeltaPos.X;
        for (int i = 0; i < root.Children.Count; i++) root.Children[i].Pos = root.Children[0].Pos + i * DeltaPos;
        root.Pos = root.Pos with { X = -currentIndex * arrangedStep };
    }

    float X(PointerEvent e) => Node.ToLocal(e.Position).X;

    void EndSlide()
    {
        Scene.Tweens.Finish(root);
        startTranPosX = root.Pos.X;
    }

    /// <summary>Turns to the next page on a side; false when none lies there.</summary>
    bool Turn(int by, float seconds)
    {
        if (currentIndex + by < 0 || currentIndex + by >= root.Children.Count) return false;
        currentIndex += by;
        Slide(startTranPosX - by * DeltaPos.X, seconds).Then(ShowDots);
        return true;
    }

    Tween Slide(float x, float seconds) => Scene.Tweens.Move(root, root.Pos with { X = x }, seconds);

    void ShowDots()
    {
        for (int i = 0; i < dotObjs.Count; i++) dotObjs[i].Get<Graphic>()!.Color = i == currentIndex ? dotHiglihtColor : dotNormalColor;
    }
}
