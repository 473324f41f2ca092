/*
 * Joins the grid, the selection bar and the pager into one page and turns button clicks into
 * events. Deleting takes a round trip: a confirmed prompt sends Event_DeleteMedia, and only
 * Event_DeleteMediaUI, which names the entries that are really gone, changes the album and the
 * grid. New entries take another way, waiting in a list until OnUpdate finds the grid reachable.
 * The selection and the open entry live in MediaDataBase, which the cells and the pager's pages
 * read too.
 */
using Engine;
using Wheelhouse.Cockpit;
using Wheelhouse.Frame;
using static Wheelhouse.Media.MediaLibraryEvent;

namespace Wheelhouse.Media;

/// <summary>The library's page: all entries by day with the bars above them, and over that the pager with one of them.</summary>
public sealed class ViewMediaLibrary : UIView, ICancel
{
    [At("OverView/TopBar")] readonly Node topBar = null!;
    [At("OverView/TopBar/Right/SelectButton")] readonly Button select = null!;
    [At("OverView/DelTopBar")] readonly Node selectionBar = null!;
    [At("OverView/DelTopBar/DelButton")] readonly Button delete = null!;
    [At("OverView/DelTopBar/SelectNum")] readonly Text selectNum = null!;
    [At("OverView/Content/EmptyText")] readonly Node empty = null!;
    [At("OverView/Content/VerticalScroll")] readonly MediaGrid grid = null!;
    [At("Detail")] readonly Node detail = null!;
    [At("Detail/DragView")] readonly DragViewHandle pager = null!;
    [At("Detail/TopBar")] readonly SlidingBar detailBar = null!;
    [At("Detail/FG")] readonly Node blocker = null!;
    readonly MediaDataBase album = MediaDataBase.Instance;

    /// <summary>
    /// New entries that wait until nothing covers the grid: the pager counts by the old indices, and a prompt keeps its focus.
    /// </summary>
    readonly List<MediaEntity> late = [];

    /// <summary>One step back: out of the pager, out of selecting, out of the library.</summary>
    public void Cancel()
    {
        Scene.PlaySound("back");
        if (detail.Active) OnBackToOverViewButtonClick();
        else if (album.isMulDeling) OnCancelMulDelButtonClick();
        else OnBackToMenuButtonClick();
    }

    protected override void OnCreate()
    {
        this.Bus(Event_ShowDetail, OnShowDetail);
        this.Bus(Event_DetailFullScreen, OnDetailFullScreen);
        this.Bus(Event_ShowMulDeleteUI, OnShowMulDelUI);
        this.Bus(Event_UpdateMulDelSelectNum, OnUpdateMulDelSelectnum);
        this.Bus(Event_DeleteMediaUI, OnDeleteMediaUI);
        this.Bus(Event_AddMediaUI, OnAddMediaUI);
    }

    /// <summary>
    /// The album was filled before this view was opened, so the count is already right here.
    /// </summary>
    protected override void OnStart() => ShowEmptiness();

    protected override void OnUpdate(float seconds)
    {
        // Checked each frame, since nothing tells the page when the pager or a prompt has gone.
        if (late.Count == 0 || !Scene.Focus.IsReachable(grid.Node.Parent!)) return;
        album.Add(late);
        late.Clear();
        ShowEntries();
    }

    void ShowEntries()
    {
        ShowEmptiness();
        grid.Show();
    }

    void ShowEmptiness()
    {
        empty.Active = album.MediaEntities.Count == 0;
        select.Interactable = !empty.Active;
    }

    void OnShowDetail(MediaEntity entry, int index)
    {
        detail.Active = true;
        detailBar.Jump(away: false);
        // Jump takes no callback, so a blocker raised for an earlier slide has to be lowered here.
        blocker.Active = false;
        pager.Show(entry, index);
    }

    void OnDetailFullScreen(bool fullScreen)
    {
        // The blocker is raised only if a slide really starts, because only then does the callback
        // come that lowers it. Slide returns false when the bar is already there or on its way,
        // and a blocker raised then would stay up.
        if (detailBar.Slide(away: fullScreen, () => blocker.Active = false)) blocker.Active = true;
    }

    void OnShowMulDelUI(bool on)
    {
        topBar.Active = !on;
        selectionBar.Active = on;
        album.isMulDeling = on;
        // Cleared before the event below, from which the cells redraw their check marks and the
        // count is read again; both then see an empty selection.
        if (!on) album.MulDelMedias.Clear();
        EventMachine.SendEvent(Event_UpdateMulDelSelectNum);
    }

    void OnUpdateMulDelSelectnum()
    {
        selectNum.Value = MediaTexts.WithNumber("media_library_selected_num", album.MulDelMedias.Count);
        delete.Interactable = album.MulDelMedias.Count > 0;
    }

    void OnDeleteMediaUI(List<MediaEntity> entries)
    {
        // The pager may have been opened while the files went, and counts by the old indices
        OnBackToOverViewButtonClick();
        album.Remove(entries);
        ShowEntries();
    }

    /// <summary>
    /// Only stored here; OnUpdate adds them to the album once nothing covers the grid.
    /// </summary>
    void OnAddMediaUI(List<MediaEntity> entries) => late.AddRange(entries);

    void OnBackToMenuButtonClick() => EventMachine.SendEvent(CommonEventID.Event_Logic_EnterMenu);

    void OnBackToOverViewButtonClick()
    {
        // OnDeleteMediaUI calls this whether or not the pager is open. With it closed, going on
        // would move the grid's focus to an index left from the last time.
        if (!detail.Active) return;
        album.currentMedia = null;
        detail.Active = false;
        grid.FocusOn(pager.currentIndex);
    }

    void OnConnectRobot() => CommonEvents.OpenView(ModuleType.MT_Setting);

    void OnSelectButtonClick() => EventMachine.SendEvent(Event_ShowMulDeleteUI, true);

    void OnCancelMulDelButtonClick() => EventMachine.SendEvent(Event_ShowMulDeleteUI, false);

    void OnShareButtonClick()
    {
        if (album.currentMedia is { } entry) EventMachine.SendEvent(Event_ShareMedia, entry);
    }

    void OnDeleteFileButtonClick()
    {
        // Paused before the question appears, so the video doesn't run on behind the prompt; it
        // stays paused if the user declines.
        pager.Video?.Pause();
        if (album.currentMedia is not null) Confirm(Languages.GetTextByKey("media_library_popup_confirm_delete"), DeleteCurrentFile);
    }

    void OnMulDeleteButtonClick()
    {
        int count = album.MulDelMedias.Count;
        // One selected entry takes the text ending in _one, two or more the other.
        string key = count > 1 ? "media_library_popup_confirm_delete_mul" : "media_library_popup_confirm_delete_mul_one";
        Confirm(MediaTexts.WithNumber(key, count), MulDeleteFiles);
    }

    static void Confirm(string question, Action delete) =>
        InfoShow.ShowSelectPrompt(question, delete, actionText: Languages.GetTextByKey("media_library_delete"))?.MarkDangerous();

    /// <summary>The pager closes first, and with it the player that has the file open.</summary>
    void DeleteCurrentFile()
    {
        // Held in a local, because closing the pager sets currentMedia to null before the event is
        // sent.
        if (album.currentMedia is not { } entry) return;
        OnBackToOverViewButtonClick();
        EventMachine.SendEvent(Event_DeleteMedia, new List<MediaEntity> { entry });
    }

    void MulDeleteFiles()
    {
        // Sends the live selection, not a copy. It must go before the cancel, which empties that
        // same list; the other way round, nothing would be deleted.
        EventMachine.SendEvent(Event_DeleteMedia, album.MulDelMedias);
        OnCancelMulDelButtonClick();
    }
}
