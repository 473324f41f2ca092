/*
 * Fills a sample album on disk, enters the media library headlessly and checks the grid through
 * its visible cells, its headings and the shared MediaDataBase. A test adds its photos and videos
 * first, calls Enter, then scrolls, chooses cells by index or taps keys, and lets frames run
 * before it looks. Cells are recycled, so IndexAtTotal identifies an entry, not the node that
 * shows it. The number read from a picture tells whether the cell shows the right one. Faults that
 * a test provokes on purpose are declared with ExpectErrors at its end.
 */
using System.Numerics;
using Engine;
using Wheelhouse.Frame;
using Wheelhouse.Workbench;

namespace App.Tests.Media;

/// <summary>The library's days and cells, and selecting and deleting among them.</summary>
public sealed class GridTests : LibraryTest
{
    ScrollRect Scroll => Headless.Find("VerticalScroll").Get<ScrollRect>()!;

    /// <summary>
    /// Takes the shown titles in node order without sorting them, so a comparison with this array
    /// also checks the order of the days.
    /// </summary>
    string[] Headings =>
        [.. Scroll.Node.GetAll<Text>(hidden: false).Where(text => text.Node.Name == "TimeTittle").Select(text => text.Value)];

    /// <summary>
    /// Sets the offset directly, then lets half a second of frames pass so that the recycled cells
    /// can be bound to their new entries. Callers pass float.MaxValue to reach the end.
    /// </summary>
    void ScrollTo(float y)
    {
        Scroll.Offset = new(0, y);
        Headless.Seconds(0.5f);
    }

    [Fact]
    public void Days_part_at_midnight_newest_first_and_are_as_high_as_their_lines()
    {
        var midnight = new DateTime(2026, 1, 1, 0, 0, 0, DateTimeKind.Utc);
        // These seven share one minute, as do the five photos below. Within a minute the later
        // added entry comes first, which gives 13 to 9 and 7 to 1 in the expected order, after
        // video 8, the newest.
        for (int i = 0; i < 7; i++) Album.AddPhoto(midnight.AddMinutes(-1));
        Album.AddVideo(midnight.AddMinutes(2), 3725);
        for (int i = 0; i < 5; i++) Album.AddPhoto(midnight.AddMinutes(1));
        Enter();
        Assert.Equal(["2026-01-01", "2025-12-31"], Headings);
        Assert.Equal([8, 13, 12, 11, 10, 9, 7, 6, 5, 4, 3, 2, 1], Cells.Select(cell => NumberOf(cell.Node["RawImage"])));
        // 3725 seconds are 62 minutes and 5 seconds: the minutes run on past 59 instead of turning
        // into hours.
        Assert.Equal("62:05", Headless.Text($"{Cell(0)}/Video/TimeText"));
        var list = Scroll.Node.Get<RecycledList>()!;
        // A line holds six cells, so the newer day with six entries needs one line and the older
        // with seven needs two. The second day is therefore 322 units higher than the first, 734
        // against 412.
        Assert.Equal((412, 412 + 734), (list.TopOf(2), list.TopOf(5)));
    }

    [Fact]
    public void A_cell_shows_its_own_picture_or_none_however_fast_the_list_moves()
    {
        AddPhotos(2);
        // Three bytes are no picture, so the entry at index 2 must fail to load.
        Album.AddPhoto(SampleAlbum.DaysAgo(1), picture: [1, 2, 3]);
        AddPhotos(300, daysAgo: 2);
        Enter();
        for (int step = 0; step < 60; step++)
        {
            // Leaps of 700 every third frame alternate with small moves of 20, so cells are bound
            // anew while earlier pictures may still be loading.
            Scroll.Offset += new Vector2(0, step % 3 == 0 ? 700 : 20);
            Headless.Run();
            // An empty image is allowed while loading, another entry's picture is not. Numbers
            // repeat after 32, so index 31 is expected to read 0.
            Assert.All(Cells, cell => Assert.Contains(NumberOf(cell.Node["RawImage"]), (int?[])[null, (cell.IndexAtTotal + 1) % 32]));
        }
        ScrollTo(0);
        Assert.Equal([2], Cells.Where(cell => cell.Node["Ground"].Shown).Select(cell => cell.IndexAtTotal));
        // The broken entry was scrolled away and back, yet its failure may be logged only once.
        Assert.Single(Log, line => line.Contains("MediaSingleCell----->catch exception:"));
        ExpectErrors("MediaSingleCell----->catch exception:");
    }

    [Fact]
    public void The_selection_survives_scrolling_and_only_what_was_really_deleted_leaves()
    {
        AddPhotos(1);
        AddPhotos(60, daysAgo: 1);
        Enter();
        var (first, stuck, far) = (Model.MediaEntities[0], Model.MediaEntities[1], Model.MediaEntities[60]);
        File.Delete(stuck.filePathAndName);
        // A directory in place of the photo makes deleting this entry fail, while the other two
        // chosen entries can be deleted.
        Directory.CreateDirectory(stuck.filePathAndName);
        Headless.Press(Cell(0));
        // Holding for 0.6 seconds starts selecting. The release must not also select the held
        // cell, hence "0 selected" and an unusable delete button.
        Headless.Seconds(0.6f);
        Headless.Release();
        Assert.Equal(("0 selected", false), (Headless.Text("SelectNum"), Headless.Find("DelButton").Get<Button>()!.Usable));
        // Choosing cell 2 twice takes it out again, so 0, 1 and later 60 remain: the three that
        // the question counts.
        Headless.Choose(Cell(0), Cell(1), Cell(2), Cell(2));
        ScrollTo(float.MaxValue);
        Headless.Choose(Cell(60));
        ScrollTo(0);
        Assert.Equal([0, 1], Cells.Where(cell => cell.Node["Ring"].Shown).Select(cell => cell.IndexAtTotal));
        Headless.Choose("DelButton");
        Assert.StartsWith("Delete 3 ", Headless.Text("Short/ContentText"));
        Headless.Choose("OKButton");

        Assert.DoesNotContain([first, far], entry => File.Exists(entry.filePathAndName) || File.Exists(entry.thumbnailPathAndName));
        // Of 61 entries two are gone. Entry 0 was the only one of its day, so that heading goes
        // too.
        Assert.Equal((59, "2026-05-15", false), (Model.MediaEntities.Count, Assert.Single(Headings), Shown("DelTopBar")));
        Assert.Equal([TextOf("media_library_toast_delete_failed")], Toasts);
        Headless.Choose(Cell(4));
        // The undeletable entry of 12:00 is now index 0, and index 4 is four minutes older. That
        // the detail page opens also shows that selecting has ended.
        Assert.Equal("2026/05/15 11:56:00", Headless.Text("TittleText"));
        ExpectErrors("can't be deleted");
    }

    [Fact]
    public void Arrows_reach_every_cell_and_Escape_leads_back_step_by_step()
    {
        AddPhotos(8);
        AddPhotos(60, daysAgo: 1);
        Enter();
        Assert.Equal((60, false), (Window.FrameRate, Scene.Input.MultiTouch));
        Tap(Key.Right, Key.Right, Key.Right, Key.Down);
        Assert.Equal(7, Focused);
        // Right steps from 7, the last cell of the first day, to 8 in the next. Nine steps down of
        // six cells lead to 62 in the last line, and the remaining three change nothing.
        Tap([Key.Right, .. Enumerable.Repeat(Key.Down, 12)]);
        Assert.Equal(62, Focused);
        // Forty turns back in the pager lead from 62 to 22. The grid must focus that cell and
        // scroll it into view, although it was left at its end.
        Tap([Key.Return, .. Enumerable.Repeat(Key.Left, 40), Key.Escape]);
        Assert.Equal((22, true), (Focused, Cells.Single(cell => cell.IndexAtTotal == 22).InView));

        Headless.Choose("SelectButton");
        Tap(Key.Return);
        Assert.Equal(("1 selected", false), (Headless.Text("SelectNum"), Shown("Detail")));
        // The first Escape only ends selecting and empties the selection; the second closes the
        // library and gives back frame rate and multi-touch.
        Tap(Key.Escape);
        Assert.Equal((true, 0), (Shown("OverView/TopBar"), Model.MulDelMedias.Count));
        Tap(Key.Escape);
        Headless.Seconds(3);
        Assert.Equal((false, 30, true), (IsViewOpen(ModuleType.MT_MediaLibrary), Window.FrameRate, Scene.Input.MultiTouch));
    }

    [Fact]
    public void A_visit_begins_outside_selecting_and_deleting_the_last_entry_leaves_the_empty_page()
    {
        AddPhotos(1);
        Enter();
        Headless.Choose("SelectButton", Cell(0));
        // Leaves through the menu event while a cell is still selected. If selecting outlived the
        // visit, the next choice of the cell would not open the page with the delete button.
        EventMachine.SendEvent(CommonEventID.Event_Logic_EnterMenu);
        Headless.Seconds(3);
        Enter();
        Assert.False(Shown("EmptyText"));
        Headless.Choose(Cell(0), "DeleteButton", "OKButton");
        Assert.Equal((true, false, 0), (Shown("EmptyText"), Shown("Detail"), Headings.Length));
    }

    [Theory]
    [InlineData("loading")]
    [InlineData("selecting")]
    [InlineData("pager")]
    public void A_video_that_was_still_being_finished_joins_the_visit_and_disturbs_nothing(string meanwhile)
    {
        AddPhotos(3, daysAgo: 1);
        EventMachine.Register(CommonEventID.Event_UIView_Open, (ModuleType view) =>
        {
            // Sends the news from inside the event that opens the view, the earliest of the three
            // moments tested.
            if (meanwhile == "loading" && view == ModuleType.MT_MediaLibrary) Finish();
        });
        Enter();
        if (meanwhile == "selecting") Headless.Choose("SelectButton");
        if (meanwhile != "loading")
        {
            // The video is newer than the photos and becomes index 0, so the photo chosen here
            // moves from 1 to 2. Selection and focus must follow the photo, and in the pager one
            // turn to the right then ends at 3.
            Headless.Choose(Cell(1));
            Finish();
            Headless.Seconds(0.5f);
        }
        if (meanwhile == "pager") Tap(Key.Right, Key.Escape);

        Assert.Equal([false, true, true, true], Cells.OrderBy(cell => cell.IndexAtTotal).Select(cell => cell.SelfMediaEntity!.isPic));
        if (meanwhile != "loading") Assert.Equal(meanwhile == "pager" ? 3 : 2, Focused);
        Assert.Equal(meanwhile == "selecting" ? [Model.MediaEntities[2]] : [], Model.MulDelMedias);

        void Finish()
        {
            Album.AddVideo(SampleAlbum.DaysAgo(0), 60);
            EventMachine.SendEvent(CommonEventID.Event_FetchThumbnailSuceed);
        }
    }
}
