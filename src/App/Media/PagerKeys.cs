using Engine;
using Wheelhouse.Frame;
using static Wheelhouse.Media.MediaLibraryEvent;

namespace Wheelhouse.Media;

/// <summary>
/// The pager by keyboard and gamepad. The focus rests on the picture itself, where left and right turn the page;
/// up leads to the bar, and down to a video's seek bar.
/// </summary>
public sealed class PagerKeys : Component, IFocus, ICommands
{
    static readonly PadButton[] padButtons = Enum.GetValues<PadButton>();

    [At("DragView")] readonly DragViewHandle pager = null!;
    [At("TopBar/BackButton")] readonly Button back = null!;
    long hiddenInFrame = -1;

    public bool Usable => Running;
    public bool HasRing => false;

    public void FocusBegin() { }
    public void FocusEnd() { }
    public bool Take(Command command) => false;

    public bool Answer(Command command)
    {
        var focus = Scene.Focus;
        if (command != Command.Cancel) ShowControls();
        bool inBar = focus.Current?.Node.Parent == back.Node.Parent;
        switch (command)
        {
            case Command.Down when inBar: focus.Set(this); break;
            case Command.Left or Command.Right when !inBar: pager.Turn(command == Command.Left ? -1 : 1); break;
            case Command.Up when focus.Current == this: focus.Set(back); break;
            case Command.Down when pager.Video is { } video: focus.Set(video.SeekBar); break;
            case Command.Submit: pager.Video?.PlayOrPause(); break;
            default: return false;
        }
        return true;
    }

    protected override void OnCreate() => this.Bus(Event_DetailFullScreen, OnDetailFullScreen);

    /// <summary>
    /// Any key brings the controls back, but for the one that has just started a video. The left mouse button is a pointer here, whose
    /// click shows or hides them.
    /// </summary>
    protected override void OnUpdate(float seconds)
    {
        bool pressed = Scene.Input.Pressed.Count > (Scene.Input.WentDown(Key.MouseLeft) ? 1 : 0);
        foreach (var button in padButtons) pressed |= Scene.Input.WentDown(button);
        if (pressed && hiddenInFrame != Scene.Frame) ShowControls();
    }

    static void ShowControls() => EventMachine.SendEvent(Event_DetailFullScreen, false);

    /// <summary>The focus doesn't leave the screen with the controls. A prompt above keeps it.</summary>
    void OnDetailFullScreen(bool hidden)
    {
        if (!hidden) return;
        hiddenInFrame = Scene.Frame;
        if (Scene.Focus.Current?.Node.GetInParents<PagerKeys>() == this) Scene.Focus.Set(this);
    }
}
