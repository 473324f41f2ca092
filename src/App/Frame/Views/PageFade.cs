using Engine;

namespace Wheelhouse.Frame;

/// <summary>Fades in a page each time it shows, and fades its ground away when it closes. The page can be used at once.</summary>
public sealed class PageFade : Component
{
    const float InSeconds = 0.2f, OutSeconds = 0.12f;

    /// <summary>The template of what lay behind the page, and fades away when it closes.</summary>
    public string Leaves { get; set; } = "LeavingGround";

    /// <summary>Leaves the page's ground over a view for a moment. The page itself has gone, with all that it held.</summary>
    public static void Leave(Node views, string ground = "LeavingGround") => Out(views.Scene.Open(ground, views));

    /// <summary>
    /// Fades what is left of a page, and lets pointers through it meanwhile. It still covers the first frame, in which the next page
    /// isn't whole.
    /// </summary>
    public static void Out(Node rest)
    {
        var group = rest.Get<CanvasGroup>() ?? rest.Add<CanvasGroup>();
        group.BlocksPointers = false;
        rest.Scene.Tweens.Stop(group);   // it may still be coming in
        rest.Scene.Tweens.Fade(group, 0, OutSeconds).After(Scene.FrameSeconds).Then(rest.Destroy);
    }

    protected override void OnEnable()
    {
        var group = Node.Get<CanvasGroup>() ?? Node.Add<CanvasGroup>();
        Scene.Tweens.Stop(group);
        group.Alpha = 0;
        Scene.Tweens.Fade(group, 1, InSeconds);
    }
}
