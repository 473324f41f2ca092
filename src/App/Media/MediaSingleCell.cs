using Engine;
using Wheelhouse.Cockpit;
using Wheelhouse.Frame;
using static Wheelhouse.Media.MediaLibraryEvent;

namespace Wheelhouse.Media;

/// <summary>The small picture of an entry. A press opens the entry, or turns its check box while entries are being selected.</summary>
public sealed class MediaSingleCell : Button
{
    [At("RawImage")] readonly Image _rawImage = null!;
    [At("Ground")] readonly Node ground = null!;
    [At("Video")] readonly Node video = null!;
    [At("Video/TimeText")] readonly Text _timeText = null!;
    readonly MediaDataBase album = MediaDataBase.Instance;
    Thumbnails thumbnails = null!;

    public MediaEntity? SelfMediaEntity { get; private set; }
    public int IndexAtTotal { get; private set; }

    /// <summary>Whether its middle is inside the list's frame.</summary>
    public bool InView => thumbnails.Node.Contains(new(Node.WorldPosition.X, Node.WorldPosition.Y));

    bool IsSelected => SelfMediaEntity is { } entry && album.MulDelMedias.Contains(entry);

    public void ScrollCellIndex(int indexAtTotal)
    {
        if (indexAtTotal < 0 || indexAtTotal >= album.MediaEntities.Count)
        {
            Debuger.LogError($"MediaSingleCell-----> fatal error idx :{indexAtTotal}, max idx:{album.MediaEntities.Count}");
            return;
        }
        var entry = album.MediaEntities[indexAtTotal];
        IndexAtTotal = indexAtTotal;
        SelfMediaEntity = entry;
        video.Active = !entry.isPic;
        if (!entry.isPic) _timeText.Value = MediaTexts.Length(entry.videoLength);
        OnShowMulDeleteUI(album.isMulDeling);
        ShowSelection();
        LoadImageTexture();
    }

    /// <summary>Finds its entry again after others were deleted or added; a deleted one leaves the cell its place.</summary>
    public void UpdateIndexAtTotal()
    {
        int index = SelfMediaEntity is { } entry ? album.MediaEntities.IndexOf(entry) : -1;
        if (index < 0 || index == IndexAtTotal) return;
        Debuger.Log($"IndexAtTotal Change: {IndexAtTotal}------>{index}");
        IndexAtTotal = index;
    }

    public void LoadImageTexture() => thumbnails.Request(this);

    public void OnDelToggleVauleChanged(bool on)
    {
        if (SelfMediaEntity is not { } entry || on == IsSelected) return;
        album.Toggle(entry);
        EventMachine.SendEvent(Event_UpdateMulDelSelectNum);
    }

    public void ScrollCellReturn()
    {
        thumbnails.Drop(this);
        SelfMediaEntity = null;
    }

    /// <summary>
    /// Shows the entry's picture. Without one the cell is grey. The one before stays hidden, so that its texture serves the next.
    /// </summary>
    public void ShowPicture(Bitmap? picture)
    {
        if (picture is not null) _rawImage.Bitmap = picture;
        _rawImage.Node.Active = picture is not null;
        ground.Active = picture is null;
    }

    protected override void OnCreate()
    {
        thumbnails = Node.GetInParents<Thumbnails>()!;
        LongPressed += OnLongPress;
        this.Bus(Event_ShowMulDeleteUI, OnShowMulDeleteUI);
        this.Bus(Event_UpdateMulDelSelectNum, ShowSelection);
    }

    protected override void OnPress()
    {
        if (SelfMediaEntity is not { } entry) return;
        if (album.isMulDeling)
        {
            OnDelToggleVauleChanged(!IsSelected);
            return;
        }
        Debuger.Log($"MediaLibrary----->Show Detail:{entry.filePathAndName}");
        EventMachine.SendEvent(Event_ShowDetail, entry, IndexAtTotal);
    }

    /// <summary>Begins to select. While that is on, a slow press is a press all the same.</summary>
    void OnLongPress()
    {
        if (album.isMulDeling)
        {
            Press();
            return;
        }
        Debuger.Log($"MediaLibrary----->onLongPress:{SelfMediaEntity?.filePathAndName}");
        PlaySound();
        EventMachine.SendEvent(Event_ShowMulDeleteUI, true);
    }

    void OnShowMulDeleteUI(bool on) => ShowState("selecting", on);

    void ShowSelection() => ShowState("selected", IsSelected);
}
