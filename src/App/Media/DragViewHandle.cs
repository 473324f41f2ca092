using System.Globalization;
using System.Numerics;
using Engine;
using Wheelhouse.Frame;
using static Wheelhouse.Media.MediaLibraryEvent;

namespace Wheelhouse.Media;

/// <summary>The pager: a strip with the open entry between its two neighbours, which follows the finger.</summary>
public sealed class DragViewHandle : Component
{
    /// <summary>Pixels from press to release: up to the first it is a tap, beyond the second the page turns.</summary>
    const float TapDistance = 20, TurnDistance = 160;

    const float SpringSeconds = 0.3f, TurnSeconds = 0.5f;

    /// <summary>The way from one page to the next, in widths of the screen.</summary>
    const float Spacing = 1 + 160f / 1920;

    [At(".")] readonly DragProxy dragProxy = null!;
    [At("Strip")] readonly Node root = null!;
    [At("Strip/Photo")] readonly Node photoPage = null!;
    [At("Strip/Video")] readonly Node videoPage = null!;
    readonly MediaDataBase album = MediaDataBase.Instance;
    readonly Stack<MediaPage> photoPool = [], videoPool = [];
    MediaPage? left, middle, right;

    /// <summary>The index at total of the open entry.</summary>
    public int currentIndex { get; private set; }

    /// <summary>Whether the controls are hidden.</summary>
    public bool isFullScreen { get; private set; }

    /// <summary>The open page, where it is a video's.</summary>
    public VideoHandle? Video => middle as VideoHandle;

    float Unit => Node.Canvas!.Unit;

    /// <summary>The way from one page to the next, in pixels.</summary>
    float DeltaPos => Spacing * Scene.Screen.X;

    public void Show(MediaEntity entry, int index)
    {
        Clear();
        currentIndex = index;
        isFullScreen = false;
        ShowCurrent(entry);
        UpdateCurrentView();
    }

    /// <summary>Turns to the next entry for 1 and to the one before for -1, as keys do.</summary>
    public void Turn(int step)
    {
        Scene.Tweens.Finish(root);
        Turn(step, SpringSeconds);
    }

    protected override void OnCreate()
    {
        LogPosition();
        this.Bus(Event_DetailFullScreen, OnDetailFullScreen);
        updateDragProxy();
    }

    /// <summary>One surface serves all pages, so this is done once.</summary>
    void updateDragProxy()
    {
        dragProxy.OnPointerDownAction = OnDragProxyPointDown;
        dragProxy.OnDragAction = OnDragAction;
        dragProxy.OnPointerUpAction = OnPointerUpAction;
    }

    protected override void OnDisable() => Clear();

    void OnDetailFullScreen(bool on) => isFullScreen = on;

    void UpdateCurrentView()
    {
        Debuger.Log($"UpdateCurrentView: cur:{currentIndex}");
        middle = SpawnMediaEntity(0);
        Arrive();
    }

    void OnDragProxyPointDown(PointerEvent e) => Scene.Tweens.Finish(root);

    void OnDragAction(PointerEvent e) => root.Pos += new Vector2(e.Delta.X / Unit, 0);

    void OnPointerUpAction(PointerEvent e)
    {
        if (middle is null) return;
        float moved = e.Position.X - e.Start.X, distance = Math.Abs(moved);
        if (distance > TurnDistance) Turn(-Math.Sign(moved), TurnSeconds * Math.Max(0, 1 - distance / DeltaPos));
        else Settle(SpringSeconds);
        Debuger.Log(string.Create(CultureInfo.InvariantCulture, $"DragViewHandle: OnPointUp:{moved}"));
        if (distance <= TapDistance) EventMachine.SendEvent(Event_DetailFullScreen, !isFullScreen);
    }

    /// <summary>The pages move up by one and the strip jumps the other way, so that it always comes to rest at 0.</summary>
    void Turn(int step, float seconds)
    {
        if ((step > 0 ? right : left) is not { } next)
        {
            Settle(SpringSeconds);
            return;
        }
        if ((step > 0 ? left : right) is { } farthest) ReturnToPool(farthest);
        middle!.Leave();
        (left, middle, right) = step > 0 ? (middle, next, (MediaPage?)null) : (null, next, middle);
        currentIndex += step;
        Place(step > 0 ? left! : right!, -step);
        Place(next, 0);
        root.Pos += new Vector2(step * Spacing * Node.Width, 0);
        ShowCurrent(album.MediaEntities[currentIndex]);
        Settle(seconds, () =>
        {
            LogPosition();
            Arrive();
        });
    }

    void LogPosition() => Debuger.Log(string.Create(CultureInfo.InvariantCulture, $"root pos:{root.Pos}"));

    void Settle(float seconds, Action? arrived = null)
    {
        Scene.Tweens.Stop(root);
        Scene.Tweens.Move(root, default, seconds).Then(arrived ?? Arrive);
    }

    void Arrive()
    {
        left ??= SpawnMediaEntity(-1);
        right ??= SpawnMediaEntity(1);
        middle!.Enter();
    }

    void ShowCurrent(MediaEntity entry)
    {
        album.currentMedia = entry;
        var title = Node.Parent!.Get<Text>("TopBar/TittleText");
        title.Value = entry.fileCreateTime.ToString("yyyy/MM/dd HH:mm:ss", CultureInfo.InvariantCulture);
        Scene.Focus.Set(Node.GetInParents<PagerKeys>());
    }

    /// <summary>The page on one side of the open entry, or its own for 0; null beyond the album's ends.</summary>
    MediaPage? SpawnMediaEntity(int side)
    {
        int index = currentIndex + side;
        if (index < 0 || index >= album.MediaEntities.Count) return null;
        var entry = album.MediaEntities[index];
        var (pool, sample) = entry.isPic ? (photoPool, photoPage) : (videoPool, videoPage);
        if (!pool.TryPop(out var page)) page = sample.Clone().Get<MediaPage>()!;
        page.Node.Name = sample.Name + index.ToString(CultureInfo.InvariantCulture);
        page.Node.Active = true;
        Place(page, side);
        if (page is VideoHandle video) video.LoadVideoFile(entry, isFullScreen);
        else LoadPicEntityObj(entry, (PhotoDetail)page);
        return page;
    }

    void ReturnToPool(MediaPage page)
    {
        page.ScrollCellReturn();
        page.Node.Active = false;
        (page is PhotoDetail ? photoPool : videoPool).Push(page);
    }

    /// <summary>The thumbnail stands in until the whole photo is there.</summary>
    static void LoadPicEntityObj(MediaEntity entry, PhotoDetail page)
    {
        if (!entry.isPic)
        {
            Debuger.LogError("DragViewHandle----->LoadPicEntityObj：加载的entity不是图片");
            return;
        }
        page.LoadImageTexture(entry, thumbnail: true);
        page.LoadImageTexture(entry, thumbnail: false);
    }

    static void Place(MediaPage page, int side)
    {
        page.Node.AnchorMin = new(side * Spacing, 0);
        page.Node.AnchorMax = new(side * Spacing + 1, 1);
    }

    void Clear()
    {
        Scene.Tweens.Stop(root);
        root.Pos = default;
        foreach (var page in (MediaPage?[])[left, middle, right, .. photoPool, .. videoPool]) page?.Node.DestroyNow();
        left = middle = right = null;
        photoPool.Clear();
        videoPool.Clear();
    }
}
