using Engine;

namespace Wheelhouse.Frame;

/// <summary>Covers the screen with a spinner until what it waits for is done, or another state of the application begins.</summary>
public sealed class ViewWaitting : UIView
{
    [At("Text")] readonly Text text = null!;

    protected override void OnCreate()
    {
        this.Bus(CommonEventID.Event_UIView_Watting, OnWatting);
        this.Bus(CommonEventID.Event_Logic_StateEnter, OnStateEnter);
    }

    /// <summary>Shows a text. Without one the page is invisible, but still takes all input.</summary>
    void OnWatting(string? message)
    {
        if (message is null) Node.Get<CanvasGroup>()!.Alpha = 0;
        else text.Value = message;
    }

    void OnStateEnter() => Waitting.CloseWitting();
}
