/*
 * Moves the page, the video and the status column between three layouts. Two flags name the layout
 * that is wanted, Goal turns them into numbers, and grown holds what Place last put on the screen.
 * The Play methods run a tween from grown to Goal, while the Direct methods change the flags and
 * lay out without one. Settle is the common end: SettlePage stops a tween and gives the web view
 * its margins, then Place sets the nodes. OnUpdate settles again when the screen changes size or
 * the column has lagged behind long enough.
 */
using System.Numerics;
using Engine;
using Wheelhouse.Cockpit;
using Wheelhouse.Frame;
using Wheelhouse.Lab.Web;
using static Wheelhouse.Lab.Store.LABEventID;
using static Wheelhouse.Lab.Web.WebViewAnimation;

namespace Wheelhouse.Lab.Views;

/// <summary>The three layouts: the page alone, page and right column, the video alone.</summary>
public abstract partial class ModuleBaseView
{
    const float AnimTime = 0.3f;
    const string Repeated = "lab----->重复播放动画";
    const string fpvButtonMaxSprite = "fullscreen", fpvButtonMinSprite = "fullscreen-exit";

    /// <summary>Seconds for which video and values stay in sight beside a page that has just got the whole screen.</summary>
    const float LongestColumn = 3;

    /// <summary>Units by which the right column moves to be off the screen.</summary>
    const float ColumnTravel = 756;

    // From the upper right corner
    static readonly Vector2 videoPlace = new(-28, -28), buttonPlace = new(-46, -332), buttonPlaceOverVideo = new(-48, -44);
    static readonly Vector2 FPVMinSize = new(700, 394);

    [At("LabWorkPanel/CodePage/Right/LabFPVPanelRoot")] readonly Node videoRoot = null!;
    [At("LabWorkPanel/CodePage/Right/LabFPVPanelRoot/LabFPVPanel")] readonly LABFPVPanel labFPVPanel = null!;
    [At("LabWorkPanel/CodePage/Right/StatusPanelRoot")] readonly CanvasGroup statusRoot = null!;
    [At("LabWorkPanel/CodePage/Right/FPVButtonRoot")] readonly Node buttonRoot = null!;
    [At("LabWorkPanel/CodePage/Right/FPVButtonRoot/FPVButton")] readonly Button fpvButton = null!;
    [At("LabWorkPanel/CodePage/Right/FPVButtonRoot/FPVButton")] readonly WinButtonClick fpvPCButton = null!;
    [At("LabWorkPanel/CodePage/Right/FPVButtonRoot/FPVButton/Icon")] readonly Icon fpvIcon = null!;

    /// <summary>What fills the screen once the layout has settled. It changes when an animation starts.</summary>
    bool isFPVFullScreen, isWebPageFullScreen;

    /// <summary>How far the page and the video have grown, from 0 when they share the screen to 1.</summary>
    (float Page, float Video) grown;
    /// <summary>
    /// The screen size at the last SettlePage, by which OnUpdate notices a resize or a rotation.
    /// </summary>
    Vector2 laidOutFor;
    /// <summary>
    /// The scene time after which OnUpdate no longer waits for the page to fill its new size.
    /// </summary>
    double columnEnds;
    Tween? animation;

    protected override void OnUpdate(float seconds)
    {
        waiting.Active = !hub.HasPicture;
        // During a tween grown differs from Goal by design, and settling here would cut the tween
        // short.
        if (animation is not null) return;
        // And binds before or: a new screen size settles at once, while a column left behind by
        // SetWebPageFullScreenDirect waits until the page is filled or its time is up.
        if (laidOutFor != Scene.Screen || grown != Goal && (hub.IsPageFilled || Scene.Time > columnEnds)) Settle();
    }

    protected void SetWebPageFullScreenDirect(bool full)
    {
        Debuger.Log($"SetWebPageFullScreenDirect: {full}");
        if (full == isWebPageFullScreen)
        {
            Debuger.Log("lab----->SetWebPageFullScreenDirect equal");
        }
        else if (MayChangePage(full))
        {
            // The flag goes first, because SettlePage reads it for the margins. Only the page is
            // settled, so grown stays behind Goal and OnUpdate moves the column later.
            isWebPageFullScreen = full;
            columnEnds = Scene.Time + LongestColumn;
            SettlePage();
            EventMachine.SendEvent(ModuleWebPageExpand, full);
        }
    }

    protected void SetFPVFullScreenDirect(bool full)
    {
        Debuger.Log($"SetFPVFullScreenDirect: {full}");
        if (full == isFPVFullScreen)
        {
            Debuger.Log("lab----->SetFPVFullScreenDirect equal");
        }
        else if (MayChangeVideo(full))
        {
            isFPVFullScreen = full;
            Settle();
            EventMachine.SendEvent(ModuleFPVExpand, full);
        }
    }

    void OnWebPageExpandButtonClick()
    {
        Debuger.Log("lab----->网页上的全屏按钮被点击");
        PlayWebPageFullScreenAnim(!isWebPageFullScreen);
    }

    void OnFPVScreenExpandButtonClick()
    {
        // While the page has the whole screen the click is dropped here, without the error that
        // MayChangeVideo would log.
        if (!isWebPageFullScreen) PlayFPVFullScreenAnim(!isFPVFullScreen);
    }

    public void PlayWebPageFullScreenAnim(bool full)
    {
        Debuger.Log($"PlayWebPageFullScreenAnim: {full}");
        if (!Allowed(full != isWebPageFullScreen, Repeated) || !MayChangePage(full)) return;
        isWebPageFullScreen = full;
        Animate(full ? PageGrows : PageShrinks, ModuleWebPageExpand, full);
    }

    public void PlayFPVFullScreenAnim(bool full)
    {
        Debuger.Log($"PlayFPVFullScreenAnim: {full}");
        if (!Allowed(full != isFPVFullScreen, Repeated) || !MayChangeVideo(full)) return;
        isFPVFullScreen = full;
        Animate(full ? VideoGrows : VideoShrinks, ModuleFPVExpand, full);
    }

    /// <summary>
    /// Only growing can be refused; shrinking passes whatever the other pane does.
    /// </summary>
    bool MayChangePage(bool full) => Allowed(!(full && isFPVFullScreen), "lab----->FPV全屏的情况下，网页无法全屏");

    bool MayChangeVideo(bool full) => Allowed(!(full && isWebPageFullScreen), "lab----->网页全屏的情况下，fpv无法全屏");

    static bool Allowed(bool allowed, string otherwise)
    {
        if (!allowed) Debuger.LogError(otherwise);
        return allowed;
    }

    (float Page, float Video) Goal => (isWebPageFullScreen ? 1 : 0, isFPVFullScreen ? 1 : 0);

    /// <summary>
    /// A pane counts as expanded only while it has the whole screen: from the end of its growing to the start of its shrinking.
    /// </summary>
    void Animate(WebViewAnimation kind, Store.LABEventID expansion, bool full)
    {
        // Clears up after a tween that is still running, so that the calls marking the start and
        // end of an animation stay paired.
        EndAnimation();
        hub.SetWebviewAnimating(true, kind);
        if (!full) EventMachine.SendEvent(expansion, false);
        Waitting.ShowWaitting();
        // Starting from grown, not from the old layout, lets a tween that replaces another go on
        // from where the panes are, without a jump.
        var (from, to) = (grown, Goal);
        animation = Scene.Tweens.Run(this, AnimTime, t => Place((float.Lerp(from.Page, to.Page, t), float.Lerp(from.Video, to.Video, t))));
        animation.Then(() =>
        {
            // Settle also clears the animation field and closes the waiting view through
            // EndAnimation, so listeners hear of the expansion only after the layout is final.
            Settle();
            if (full) EventMachine.SendEvent(expansion, true);
        });
    }

    void EndAnimation()
    {
        if (animation is null) return;
        animation.Stop();
        animation = null;
        hub.SetWebviewAnimating(false, None);
        Waitting.CloseWitting();
    }

    void LogSizes()
    {
        Vector2 units = Scene.Screen / Node.Canvas!.Unit, covering = Common.GetFPVSize(isFullDisplay: false, units);
        Debuger.Log($"lab----->ScreenSizeDelta:{units}  FPVFullScreenSize:{covering}    FPVMinSize{FPVMinSize}");
        Debuger.Log($"lab----->notch:{GlobeValue.NotchHeight} screen:{Scene.Screen} margin:{defaultWebPageRightMargin}");
        Debuger.Log($"lab----->matchWidthOrHeight:{BaseWebViewController.matchWidthOrHeight}");
    }

    void ResetLayout()
    {
        isWebPageFullScreen = true;
        isFPVFullScreen = false;
        Settle();
    }

    /// <summary>Puts everything where the layout wants it, at once.</summary>
    void Settle()
    {
        SettlePage();
        Place(Goal);
    }

    /// <summary>Gives the page its size. What lies beside it stays for now.</summary>
    void SettlePage()
    {
        EndAnimation();
        laidOutFor = Scene.Screen;
        // With the video full, the page keeps its width and is moved out to the left. The margins
        // describe in pixels the rectangle that Place gives webPage in units.
        int shift = isFPVFullScreen ? PageTravel : 0;
        hub.SetMargins(-shift, 0, isWebPageFullScreen ? 0 : RightMargin + shift, 0);
        (fpvPCButton.KeyCode, fpvPCButton.PadButton) = isFPVFullScreen ? (Key.Escape, PadButton.B) : (Key.None, PadButton.Y);
        // Dropping the focus gives the keys back to the page, as Cancel does.
        if (Scene.Focus.Current == fpvButton) Scene.Focus.Set(null);
        RouteToasts();
    }

    // In pixels
    static int defaultWebPageRightMargin => BaseWebViewController.DefaultRightMargin;
    static int RightMargin => defaultWebPageRightMargin + GlobeValue.NotchHeight;
    /// <summary>
    /// Puts the page's right edge a third of the screen beyond the left side. With a width of 1920
    /// and a RightMargin of 800, the travel is 2560 - 800 = 1760, and the edge goes from 1120 to
    /// -640.
    /// </summary>
    int PageTravel => (int)Scene.Screen.X * 4 / 3 - RightMargin;

    void Place((float Page, float Video) now)
    {
        grown = now;
        float unit = Node.Canvas!.Unit;
        var screen = Scene.Screen / unit;
        // Beside the page, the column keeps clear of the notch. Fully grown, the page pushes it
        // 756 units to the right, more than the video's 700 and its margin of 28.
        var column = new Vector2(float.Lerp(-GlobeValue.NotchHeight / unit, ColumnTravel, now.Page), 0);
        webPage.Size = screen with { X = screen.X - (1 - now.Page) * RightMargin / unit };
        webPage.Pos = new(-now.Video * PageTravel / unit, 0);
        videoRoot.Size = Vector2.Lerp(FPVMinSize, screen, now.Video);
        // The offset shrinks to zero as the video grows, so that at 1 it covers the screen
        // exactly.
        videoRoot.Pos = (videoPlace + column) * (1 - now.Video);
        labFPVPanel.Show(visible: now.Page < 1, roundness: 1 - now.Video);
        statusRoot.Node.Pos = statusRoot.Node.Pos with { X = videoPlace.X + column.X };
        statusRoot.Alpha = 1 - now.Video;
        // Equal to default only when both parts are exactly 0, so the values take no input during
        // a tween.
        statusRoot.Interactable = now == default;
        buttonRoot.Pos = Vector2.Lerp(buttonPlace + column, buttonPlaceOverVideo, now.Video);
        buttonRoot.Active = now.Page < 1;
        fpvIcon.Symbol = now.Video < 0.5f ? fpvButtonMaxSprite : fpvButtonMinSprite;
        // The symbol changes at 0.5, just where the fade reaches 0, so the swap isn't seen. At
        // 0.25 the icon has faded to half.
        fpvIcon.Color = Scene.Templates.Theme.Color("text1").Fade(MathF.Abs(2 * now.Video - 1));
    }
}
