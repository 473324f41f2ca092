/*
 * Checks how RobotMemory keeps values on disk by opening several instances on the same test
 * folder. A value is set and saved through one instance and read through a fresh one, so the
 * answer must come from the file and not from the first object. A file with broken content and two
 * instances that are open at once get the same treatment.
 */
using App.Tests.Frame;
using Wheelhouse.Virtual;

namespace App.Tests.Virtual;

public sealed class MemoryTests : FrameTest
{
    string MemoryFile => PathOf(RobotMemory.FileName);

    [Fact]
    public void It_outlasts_a_restart_in_a_file_that_only_the_user_reads()
    {
        var memory = new RobotMemory(Folder);
        memory.Set("Network", "2026-01-02T03:04:05");
        memory.Set("Slots", (int[])[3, 1]);
        memory.Save();

        memory = new(Folder);
        Assert.Equal("2026-01-02T03:04:05", memory.Get("Network", ""));
        Assert.Equal([3, 1], memory.Get<int[]>("Slots", []));
        // A stored string asked for as a number gives the caller's default, just as an unknown
        // name does.
        Assert.Equal((7, 7), (memory.Get("Network", 7), memory.Get("Unknown", 7)));
        if (!OperatingSystem.IsWindows()) Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(MemoryFile));
    }

    [Theory]
    [InlineData("""{"Volume":3,""")]
    [InlineData("[3]")]
    [InlineData("")]
    public void A_damaged_file_is_set_aside_and_the_robot_starts_as_new(string content)
    {
        Engine.Files.Replace(MemoryFile, content);
        var memory = new RobotMemory(Folder);
        Assert.Equal(60, memory.Get("Volume", 60));
        memory.Set("Volume", 20);
        memory.Save();
        Assert.Equal(content, File.ReadAllText($"{MemoryFile}.damaged"));
        Assert.Equal(20, new RobotMemory(Folder).Get("Volume", 60));
    }

    [Fact]
    public void Two_windows_keep_what_the_other_has_changed()
    {
        var memory = new RobotMemory(Folder);
        memory.Set("Router", "home");
        memory.Save();
        // Both load before either saves, so the second doesn't know of Volume when it writes. Its
        // save may carry over only its own changes, the forgotten Router included, or Volume would
        // read 60 again.
        var (one, other) = (new RobotMemory(Folder), new RobotMemory(Folder));
        one.Set("Volume", 20);
        one.Save();
        other.Forget("Router");
        other.Set("Voice", "de");
        other.Save();
        memory = new(Folder);
        Assert.Equal((20, "de", ""), (memory.Get("Volume", 60), memory.Get("Voice", ""), memory.Get("Router", "")));
    }
}
