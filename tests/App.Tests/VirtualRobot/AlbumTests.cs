/*
 * Takes photos and films through the album controller and checks them as files: in the Media
 * folder, among the thumbnails, in the user's Pictures and Documents, and as a player sees them.
 * The constructor sets up video, camera and listeners, so each test starts with a running picture.
 * Tests let a few frames pass after a stop or a save before they look at the files. The later ones
 * stage files by hand, one of them with a new start of the program, and check what the album makes
 * of them.
 */
using System.Diagnostics;
using App.Tests.Control;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;

namespace App.Tests.Virtual;

public sealed class AlbumTests : RobotTest
{
    readonly ZylLocalAlbumController album;
    readonly List<ulong> times = [];
    readonly List<ToastSheme> toasts = [];

    public AlbumTests()
    {
        Scene.Root.Add<ZylVideoController>();
        album = Scene.Root.Add<ZylControllerManager>().GetLocalAlbumController();
        Scene.Root.Add<ZylCamera>();
        Headless.Seconds(1);
        ZylVideoController.Instance.startListenVideo((_, _, _) => { });
        Scene.Draw(new Sketch());
        Toast.ToastAction = (_, sheme) => toasts.Add(sheme);
        EventMachine.Register(CommonEventID.Event_RecordVideoTimeUpdate, OnTime);
    }

    /// <summary>
    /// The time comes boxed as a ulong, and unboxing takes no other number type.
    /// </summary>
    void OnTime(object?[] args) => times.Add((ulong)args[0]!);

    /// <summary>What a player makes of a film: its seconds and pictures.</summary>
    static string Play(string path)
    {
        string[] question =
        [
            "-v", "error", "-select_streams", "v", "-count_frames", "-show_entries", "stream=duration,nb_read_frames",
            "-of", "csv=p=0", path,
        ];
        using var player = Process.Start(new ProcessStartInfo("ffprobe", question) { RedirectStandardOutput = true })!;
        // Read to the end before waiting: a player blocked on a full pipe would never exit.
        string said = player.StandardOutput.ReadToEnd().Trim();
        player.WaitForExit();
        return said;
    }

    [Fact]
    public void A_photo_and_a_video_lie_in_the_album()
    {
        album.StartTakePhoto();
        Headless.Run(3);
        album.StartRecording();
        // At 60 frames a second, 299 frames stop just short of five seconds: 5000 is not announced
        // any more, but the film still counts as 5 seconds with 150 pictures, 30 a second.
        Headless.Run(299);
        album.StopRecording();
        Headless.Run(3);
        Assert.Equal([0, 1000, 2000, 3000, 4000], times);

        var entries = album.LoadAlbumFiles().OrderBy(entry => entry.isPicture).ToList();
        Assert.Equal([(false, 5), (true, 0)], entries.Select(entry => (entry.isPicture, entry.videoLength)));
        Assert.Equal("5.000000,150", Play(entries[0].filePath));
        Assert.All(entries, entry => Assert.Equal(640, Bitmap.Read(File.ReadAllBytes(entry.thumbnailPath)).Width));
        Assert.Equal(1280, Bitmap.Read(File.ReadAllBytes(entries[1].filePath)).Width);

        Robot.Machine.Pictures = PathOf("Pictures");
        string[] saved = [.. new[] { "", " (1)" }.Select(number => PathOf($"Pictures/{entries[1].fileName}{number}.jpg"))];
        album.SaveToLocalAlbum(entries[1]);
        Headless.Run(3);
        // Changed so that the second save under the same name gives itself away: it must leave
        // this file alone and take the name with (1).
        File.WriteAllText(saved[0], "painted over");
        album.SaveToLocalAlbum(entries[1]);
        Headless.Run(3);
        // Ordinally the space before (1) sorts ahead of the dot of .jpg, so the numbered file
        // comes first and the order is turned round.
        Assert.Equal(saved, Directory.GetFiles(PathOf("Pictures")).Order(StringComparer.Ordinal).Reverse());
        Assert.Equal("painted over", File.ReadAllText(saved[0]));
        Robot.Machine.Documents = PathOf("Documents");
        album.ShareFile(entries[0]);
        Headless.Run(3);
        Assert.Equal(entries[0].fileName + ".mp4", Path.GetFileName(Assert.Single(Directory.GetFiles(PathOf("Documents")))));
        File.Delete(entries[1].filePath);
        album.SaveToLocalAlbum(entries[1]);
        // Two saves and the share succeed; the last save fails since its photo was deleted just
        // before.
        Assert.Equal([ToastSheme.Sucess, ToastSheme.Sucess, ToastSheme.Sucess, ToastSheme.Error], toasts);
        album.DeleteFiles(entries);
        Assert.Empty(Directory.GetFiles(PathOf("Media"), "*", SearchOption.AllDirectories));
        Directory.Delete(PathOf("Media"), recursive: true);
        Assert.Empty(album.DeleteFiles(entries));   // what is gone already doesn't remain
    }

    [Fact]
    public void A_video_is_whole_when_the_link_is_lost_or_the_program_ends()
    {
        album.StartRecording();
        Headless.Seconds(1);
        Robot.Drop();
        Headless.Seconds(3);
        // The film ends with the link: the three seconds after the loss don't count.
        Assert.Equal(1, Assert.Single(album.LoadAlbumFiles()).videoLength);

        Robot.Restore();
        Headless.Seconds(1);
        album.StartRecording();
        Headless.Seconds(2);
        Scene.Close();
        Scene.WaitForWork();   // on a slow machine the window is gone before the film is finished
        Assert.Equal(["1.", "2."], Directory.GetFiles(PathOf("Media")).Select(Play).Order().Select(played => played[..2]));
    }

    [Fact]
    public void What_can_not_be_saved_is_told()
    {
        ExpectErrors("The picture can't be saved");
        // A file where the folder of thumbnails should be makes writing into it fail, for the
        // photo and the film alike.
        File.WriteAllText(Path.Combine(Directory.CreateDirectory(PathOf("Media")).FullName, "Thumb"), "in the way");
        album.StartTakePhoto();
        album.StartRecording();
        Headless.Seconds(1);
        album.StopRecording();
        Headless.Run(3);
        Assert.Equal([ToastSheme.Error, ToastSheme.Error], toasts);
        Assert.Equal(2, Log.Count(line => line.StartsWith("Error: The picture can't be saved")));
        Assert.Empty(Directory.GetFiles(PathOf("Media"), "qx*"));   // no files that the album never shows
    }

    [Fact]
    public void The_next_start_rescues_the_films_of_dead_processes_only_unless_another_window_is_at_it()
    {
        album.StartRecording();
        Headless.Seconds(4);
        string live = Assert.Single(Directory.GetFiles(PathOf("Media"), "*.nut"));
        // Held open, the film can still be read after the recorder has deleted it
        using var written = new FileStream(live, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
        album.StopRecording();
        Headless.Run(3);
        // No running process is expected to have int.MaxValue as its number, so these count as
        // left behind by dead ones; live keeps the name it got in the running process.
        string dead = PathOf($"Media/recording {int.MaxValue} 1.nut"), damaged = PathOf($"Media/recording {int.MaxValue} 2.nut");
        File.Copy(Assert.Single(album.LoadAlbumFiles()).filePath, PathOf($"Media/recording {int.MaxValue} 3.mp4"));
        album.DeleteFiles(album.LoadAlbumFiles());
        // Nine tenths of the film, like a recording that was cut off.
        byte[] film = new byte[written.Length * 9 / 10];
        written.ReadExactly(film);
        var taken = new DateTime(2020, 3, 4, 5, 6, 7, DateTimeKind.Utc);
        // The recorder has deleted this file. Written back under its old name, it belongs to a
        // process that is alive and must not be touched.
        File.WriteAllBytes(live, film);
        File.WriteAllBytes(dead, film);
        // The sound lies in a file of its own beside the film and must end up in the rescued
        // video.
        File.WriteAllBytes(Path.ChangeExtension(dead, "pcm"), new byte[8000]);
        File.SetLastWriteTimeUtc(dead, taken);
        File.WriteAllText(damaged, "no film");

        // While the lock is held elsewhere, a new start must leave the files as they are.
        using (DataFolder.TryLock("rescue"))
        {
            Start(Wired.Whole);
            Headless.Run(3);
            Assert.Empty(ZylControllerManager.Instance.GetLocalAlbumController().LoadAlbumFiles());
        }
        Start(Wired.Whole);
        int announced = 0;
        EventMachine.Register(CommonEventID.Event_FetchThumbnailSuceed, _ => announced++);
        Headless.Run(3);
        Assert.Equal(1, announced);
        var videos = ZylControllerManager.Instance.GetLocalAlbumController().LoadAlbumFiles();
        // The thumbnail takes over the dead recording's write time, which tells this video apart
        // from the one made of the mp4.
        var rescued = Assert.Single(videos, video => File.GetLastWriteTimeUtc(video.thumbnailPath) == taken);
        Assert.True(VideoFile.Probe(rescued.filePath).HasSound);
        Assert.InRange(rescued.videoLength, 2, 4);
        Assert.Equal(2, videos.Count);
        // The staged files of the dead processes have become the two videos, except for the
        // damaged one, which stays beside the live one.
        Assert.Equivalent((string[])[live, damaged, .. videos.Select(video => video.filePath)], Directory.GetFiles(PathOf("Media")), strict: true);
        ExpectErrors("2.nut can't be brought into the album");
    }

    [Fact]
    public void Files_that_are_not_the_albums_own_are_left_alone()
    {
        string thumbnails = Directory.CreateDirectory(PathOf("Media/Thumb")).FullName;
        string[] names = ["holiday.jpg", "my_holiday_in_the_south.jpg", "qx_7_5_2_0.jpg", "qx_8_5_2_15.jpg", "qx_9_5_1_0.jpg"];
        foreach (string name in names) File.WriteAllText(Path.Combine(thumbnails, name), "");
        File.WriteAllText(PathOf("Media/holiday.mp4"), "");
        File.WriteAllText(PathOf("Media/qx_7_5_2_0.mp4"), "");
        // Loading also clears up: qx_7 goes together with its empty film, qx_8 stays but isn't
        // listed, and the holiday files aren't touched.
        Assert.Equal("qx_9_5_1_0", Assert.Single(album.LoadAlbumFiles()).fileName);
        Assert.Equal(names.Where(name => !name.Contains("_7_")), Directory.GetFiles(thumbnails).Select(Path.GetFileName).Order());
        Assert.Equal(PathOf("Media/holiday.mp4"), Assert.Single(Directory.GetFiles(PathOf("Media"))));
    }
}
