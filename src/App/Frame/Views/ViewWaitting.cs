using Engine;

namespace Wheelhouse.Frame;

/// <summary>
/// Covers the screen with a spinner until what it waits for is done, or another state of the application begins. It takes all input at
/// once, but is seen only if that lasts: a moment's darkness would look like a fault.
/// </summary>
public sealed class ViewWaitting : UIView
{
    const float UnseenSeconds = 0.4f, FadeSeconds = 0.1f;

    [At(".")] readonly CanvasGroup group = null!;
    [At("Text")] readonly Text text = null!;

    protected override void OnCreate()
    {
        group.Alpha = 0;
        Scene.Tweens.Fade(group, 1, FadeSeconds).After(UnseenSeconds);
        this.Bus(CommonEventID.Event_UIView_Watting, OnWatting);
        this.Bus(CommonEventID.Event_Logic_StateEnter, OnStateEnter);
    }

    /// <summary>Shows a text. Without one the page stays invisible.</summary>
    void OnWatting(string? message)
    {
        if (message is null) Scene.Tweens.Stop(group);
        else text.Value = message;
    }

    void OnStateEnter() => Waitting.CloseWitting();
}
