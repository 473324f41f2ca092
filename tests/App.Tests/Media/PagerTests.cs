/*
 * Opens entries of the sample album in the pager and checks turning, the bar, video playback and
 * the handling of files that can't be shown. Open enters the library and chooses a cell; Swipe or
 * keys then move the pager, and the tests read its index, the strip and the page nodes, which are
 * named after kind and index. Pages are reused while turning, so a node found by name may later
 * carry another. The video tests depend on elapsed time, so the seconds between steps matter.
 */
using Engine;
using Wheelhouse.Media;
using Wheelhouse.Workbench;

namespace App.Tests.Media;

/// <summary>Turning through photos, and playing videos.</summary>
public sealed class PagerTests : LibraryTest
{
    DragViewHandle Pager => Headless.Find("DragView").Get<DragViewHandle>()!;
    VideoReader? Player => Pager.Video!.Node.Get<VideoScreen>("VideoImage").Player;
    /// <summary>
    /// True only when the bar is fully in place; while it slides it counts as hidden.
    /// </summary>
    bool BarShows => Headless.Find("Detail/TopBar").Pos.Y == 0;

    void Open(int index)
    {
        Enter();
        Headless.Choose(Cell(index));
    }

    /// <summary>
    /// Sends press, move and release before a single frame runs, so a turn may still be moving on
    /// return. With 0 pixels it is a tap.
    /// </summary>
    void Swipe(float pixels)
    {
        Scene.Input.Pointer(0, PointerPhase.Down, new(600, 600));
        Scene.Input.Pointer(0, PointerPhase.Move, new(600 + pixels, 600));
        Scene.Input.Pointer(0, PointerPhase.Up, new(600 + pixels, 600));
        Headless.Run();
    }

    /// <summary>
    /// At 160 pixels the page springs back, at 161 it turns, and beyond the first or last entry it
    /// springs back however far it was pulled. A move of 20 still counts as a tap and hides the
    /// bar. A turn takes less time the further the finger has already carried the page: 0.46
    /// seconds after 161 pixels, 0.25 after 1040.
    /// </summary>
    [Theory]
    [InlineData(1, -160, 1, 0.3f, true), InlineData(1, -161, 2, 0.46f, true), InlineData(1, 1040, 0, 0.25f, true)]
    [InlineData(0, 500, 0, 0.3f, true), InlineData(2, -500, 2, 0.3f, true), InlineData(1, 20, 1, 0.3f, false)]
    public void A_swipe_turns_or_springs_back_and_a_tap_hides_the_bar(int from, float pixels, int to, float seconds, bool barStays)
    {
        AddPhotos(3);
        Open(from);
        Swipe(pixels);
        // Starts at 1 because Swipe has already run a frame. The tolerance of 0.02 seconds is just
        // over one frame at 60 per second.
        int frames = 1;
        for (; Headless.Find("Strip").Pos.X != 0; frames++) Headless.Run();
        Assert.Equal(seconds, frames / 60f, 0.02f);
        Assert.Equal((to, barStays), (Pager.currentIndex, BarShows));
        // The strip is back at 0 after a turn as well, so the new page itself must stand in the
        // middle of the 1920 wide window.
        Assert.Equal((960, to + 1), (Headless.Find($"Photo{to}").WorldPosition.X, NumberOf(Headless.Find($"Photo{to}/Image"))));
        Tap(Key.Escape, Key.Return);
        Assert.True(BarShows);
    }

    [Fact]
    public void A_click_hides_the_bar_and_the_next_one_brings_it_back()
    {
        AddPhotos(1);
        Open(0);
        foreach (bool shows in (bool[])[false, true, false, true])
        {
            Headless.Choose("DragView");
            Assert.Equal(shows, BarShows);
        }
    }

    [Fact]
    public void Fifty_fast_turns_end_on_the_right_entry_with_three_pages_and_one_player()
    {
        string film = SampleAlbum.Film(Album.AddVideo(SampleAlbum.DaysAgo(0), 1)).filePath;
        for (int i = 1; i < 60; i++)
        {
            // An entry's index equals i, and i is also its age in seconds. Videos lie at 0, at the
            // indices ending in 9 and at 50, so the last turn goes from one video to another and
            // the player has to change pages.
            if (i % 10 < 9 && i != 50) Album.AddPhoto(SampleAlbum.DaysAgo(0).AddSeconds(-i));
            else File.Copy(film, Album.AddVideo(SampleAlbum.DaysAgo(0).AddSeconds(-i), 1).filePath, overwrite: true);
        }
        Open(0);
        // With one frame for each swipe, a new turn starts before the last has settled. None may
        // be lost: 50 seconds before noon is 11:59:10.
        for (int i = 0; i < 50; i++) Swipe(-300);
        Headless.Seconds(1);
        Assert.Equal("2026/05/16 11:59:10", Headless.Text("TittleText"));
        Assert.Equal(["Photo51", "Video49", "Video50"], Pager.Node.GetAll<MediaPage>(hidden: false).Select(page => page.Node.Name).Order());
        Assert.Equal("Video50", Pager.Node.GetAll<VideoScreen>().Single(screen => screen.Player is not null).Node.Parent!.Name);
        Assert.Equal(52 % 32, NumberOf(Headless.Find("Photo51/Image")));
    }

    [Fact]
    public void A_page_that_is_used_again_shows_nothing_of_its_last_photo()
    {
        for (int i = 0; i < 3; i++) Album.AddPhoto(SampleAlbum.DaysAgo(i));
        File.Delete(Album.AddPhoto(SampleAlbum.DaysAgo(3)).filePath);
        Open(1);
        // Keeps the node itself, not its name. After the turn to index 2 it serves index 3, whose
        // file is missing; a leftover picture would read 1 instead of 4.
        var first = Headless.Find("Photo0");
        Tap(Key.Right);
        Headless.Seconds(1);
        Assert.Equal(("Photo3", 4), (first.Name, NumberOf(first["Image"])));
    }

    [Fact]
    public void A_video_plays_hides_its_controls_seeks_and_returns_to_its_beginning()
    {
        SampleAlbum.Film(Album.AddVideo(SampleAlbum.DaysAgo(0), 75));
        Open(0);
        (string, bool, bool, bool) Seen() =>
            (Headless.Text("Video0/Bar/CurrentTimeText"), BarShows, Shown("Video0/VideoImage/PlayButton"), Player!.Playing);
        Assert.Equal("01:15", Headless.Text("Video0/Bar/TotalTimeText"));
        Headless.Choose("Video0/VideoImage/PlayButton");
        Assert.Equal(("00:00", false, false, true), Seen());
        Swipe(0);
        // The bar that the tap brought back is still there after 2.8 seconds and has hidden itself
        // by 3.4.
        Headless.Seconds(2.8f);
        Assert.Equal(("00:03", true, false, true), Seen());
        Headless.Seconds(0.6f);
        Assert.False(BarShows);

        Tap(Key.A);
        Headless.Press("Video0/Bar/Slider");
        Headless.Move(0, new(52, 0));
        // Holding the knob for longer than the bar's usual stay must keep the bar up and the video
        // paused at the chosen time.
        Headless.Seconds(4);
        Assert.Equal(("00:40", true, false, false), Seen());
        Assert.Equal("00:40", Headless.Text("Video0/Bar/Slider/Knob/DragTimeText/Text"));
        Headless.Release();
        Headless.Seconds(1.2f);
        Assert.Equal(("00:41", true, false, true), Seen());
        // Space pauses, Down reaches the slider, and six steps of five seconds lead from 00:41 to
        // 01:11.
        Tap([Key.Space, Key.Down, .. Enumerable.Repeat(Key.Right, 6)]);
        Assert.Equal(("01:11", true, true, false), Seen());
        Tap(Key.Space);
        // With the half second in Tap this makes five seconds, more than the four left of 75, so
        // the film ends and goes back to its start.
        Headless.Seconds(4.5f);
        Assert.Equal(("00:00", true, true, false), Seen());
    }

    [Fact]
    public void What_can_not_be_shown_is_told_when_it_is_open_and_turning_and_deleting_go_on()
    {
        Album.AddPhoto(SampleAlbum.DaysAgo(0));
        File.Delete(Album.AddPhoto(SampleAlbum.DaysAgo(1)).filePath);
        File.WriteAllText(Album.AddPhoto(SampleAlbum.DaysAgo(2)).filePath, "no picture");
        var video = Album.AddVideo(SampleAlbum.DaysAgo(3), 5);
        Open(0);
        // The neighbouring page is already broken here, but its failure may be told only once it
        // is turned to.
        Assert.Empty(Toasts);
        foreach (string page in (string[])["Photo1/Image", "Photo2/Image", "Video3/VideoImage/FG"])
        {
            Tap(Key.Right);
            // Even a page whose file fails must show the picture with its entry's number, index
            // plus 1.
            Assert.Equal((Pager.currentIndex + 1, true), (NumberOf(Headless.Find(page)), Shown(page)));
        }
        Assert.Equal(((string[])["pull_photo", "photo", "video"]).Select(what => TextOf($"media_library_toast_{what}_failed")), Toasts);
        // The first Return presses the delete button and opens the question, the second one
        // confirms it.
        Tap(Key.Up, Key.Right, Key.Right, Key.Return);
        Tap(Key.Return);
        Assert.Equal((false, 3), (File.Exists(video.filePath), Model.MediaEntities.Count));
        Assert.IsType<MediaSingleCell>(Scene.Focus.Current);
        ExpectErrors("PhotoDetail----->catch exception:", "VideoHandle----->catch exception:");
    }

    [Fact]
    public void A_video_waits_under_the_question_whether_to_delete_it_and_one_that_vanishes_is_told()
    {
        var video = SampleAlbum.Film(Album.AddVideo(SampleAlbum.DaysAgo(0), 8));
        Album.AddPhoto(SampleAlbum.DaysAgo(1));
        Open(0);
        Tap(Key.Space);
        Tap(Key.Up);
        Headless.Choose("DeleteButton");
        Headless.Seconds(4);
        // Four seconds would be enough for the bar to hide during playback. Under the question the
        // video is paused and the bar stays.
        Assert.Equal((false, true), (Player!.Playing, BarShows));

        Tap(Key.Escape);
        Tap(Key.Down, Key.Right);
        // The file vanishes while the photo is open, so the failure can only be noticed on turning
        // back.
        File.Delete(video.filePath);
        Tap(Key.Left);
        Assert.Equal([TextOf("media_library_toast_video_failed")], Toasts);
        Assert.Equal(("00:00", true), (Headless.Text("Video0/Bar/CurrentTimeText"), Shown("Video0/VideoImage/FG")));
        ExpectErrors("加载了一个不存在的视频文件", "文件丢失或已损坏");
    }
}
