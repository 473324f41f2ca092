/*
 * Checks how packaged files reach the user's folder, what later starts restore or leave alone, and
 * how leftovers and locks of other runs are treated. Most tests act out whole starts: they change
 * files between two starts and compare what is there afterwards. The lists in the package decide
 * the treatment of a file: copied if missing, copied once, or kept equal to a checksum.
 */
using Wheelhouse.Frame;

namespace App.Tests.Frame;

/// <summary>What comes with the program arrives in the user's folder, and stays as its list wants it.</summary>
public class DataFolderTests : FrameTest
{
    /// <summary>
    /// A folder apart from the user's, so that Dispose has to delete it as well.
    /// </summary>
    readonly string package = Directory.CreateTempSubdirectory("package-").FullName;

    public override void Dispose()
    {
        Directory.Delete(package, recursive: true);
        base.Dispose();
    }

    void Pack(string name, string content)
    {
        string file = Path.Combine(package, name);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, content);
    }

    void StartWithPackage()
    {
        Start();
        var data = new PackagedData(package, Folder);
        data.AddMissing();
        data.Refresh("FileList.txt");
    }

    string Content(string name) => File.Exists(PathOf(name)) ? File.ReadAllText(PathOf(name)) : "";

    [Fact]
    public void Data_is_kept_up_and_programs_belong_to_the_user()
    {
        ExpectErrors("missing.txt can't be copied");
        string[] files = ["versions.txt", "dsp_projects/square.dsp", "dsp_projects/circle.dsp", "i18n/en.csv"];
        Pack("versions.txt", "1");
        Pack("dsp_projects/square.dsp", "square");
        Pack("dsp_projects/circle.dsp", "circle");
        Pack("i18n/en.csv", "key,en\r\n");
        Pack("CopyIfNotExist.txt", "versions.txt,\r\n");
        Pack("OnlyCopyOnce.txt", "dsp_projects/square.dsp,\r\ndsp_projects/circle.dsp,\r\n");
        // The checksum is that of the packed content, so a changed copy can be recognised;
        // missing.txt is listed but never packed, to cause the expected error.
        Pack("FileList.txt", $"i18n/en.csv|{FilesHelper.md5("key,en\r\n")}\r\nmissing.txt|0\r\n");
        StartWithPackage();
        Assert.Equal(["1", "square", "circle", "key,en\r\n"], files.Select(Content));
        Assert.Equal(1, ZylPlayerPrefs.GetInt("dspCopyKey"));
        Assert.Contains(Log, line => line.StartsWith("Error: missing.txt"));

        File.WriteAllText(PathOf("versions.txt"), "2");
        File.WriteAllText(PathOf("dsp_projects/square.dsp"), "mine");
        File.Delete(PathOf("dsp_projects/circle.dsp"));
        File.WriteAllText(PathOf("i18n/en.csv"), "damaged");
        StartWithPackage();
        // The changed versions.txt and square.dsp stay, and the deleted circle.dsp doesn't return,
        // as the programs were already copied once. The damaged table is replaced because its
        // checksum differs.
        Assert.Equal(["2", "mine", "", "key,en\r\n"], files.Select(Content));

        // Without the whole folder the programs are copied again, although the earlier copy was
        // recorded.
        Directory.Delete(PathOf("dsp_projects"), recursive: true);
        StartWithPackage();
        Assert.Equal("circle", Content("dsp_projects/circle.dsp"));
    }

    [Fact]
    public void What_a_killed_run_left_half_written_goes_at_the_next_start()
    {
        // The number in a name is the process that wrote the file. No process is expected under
        // 999999999, so those two go; the file of this running process and the one without a
        // number stay.
        string[] names = ["Setting.xml.999999999.new", "dsp_projects/a.dsp.999999999.new", $"b.{Environment.ProcessId}.new", "mine.new"];
        foreach (string name in names)
        {
            Directory.CreateDirectory(Path.GetDirectoryName(PathOf(name))!);
            File.WriteAllText(PathOf(name), "half");
        }
        StartToMenu();
        Assert.Equal([false, false, true, true], names.Select(name => File.Exists(PathOf(name))));
    }

    [Fact]
    public void A_window_that_hangs_while_it_writes_holds_the_others_up_only_once()
    {
        using var hanging = DataFolder.LockFiles();
        Assert.Null(DataFolder.LockFiles());
        // The first lock is still held here. The second call gave up with null, but this one must
        // return something so that work can go on, while TryLock shows that the files are still
        // locked.
        using (DataFolder.LockFiles() ?? throw new TimeoutException()) Assert.Null(DataFolder.TryLock("files"));
    }

    [Fact]
    public void The_program_comes_with_every_file_of_its_lists()
    {
        FilesHelper.FilesCopy();
        FilesHelper.CopyFileToDataPath("FileList.txt");
        FilesHelper.CopyFileToDataPath("webviewcopyfiles.txt");
        Assert.DoesNotContain(Log, line => line.StartsWith("Error"));
        Assert.True(Directory.Exists(PathOf("dsp_projects")));
        Assert.Equal(9, Directory.GetFiles(PathOf("i18n")).Length);
        // The second pass finds the tables already as listed, so no line about a .csv may appear;
        // the lines of the first pass would hide that.
        Log.Clear();
        FilesHelper.CopyFileToDataPath("FileList.txt");
        Assert.DoesNotContain(Log, line => line.Contains(".csv"));
    }
}
