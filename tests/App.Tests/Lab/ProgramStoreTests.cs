/*
 * Checks that programs, guides, slot assignments and skill entries are kept on disk and come back
 * intact. The constructor calls Restart, so each test begins on a fresh start, and a test calls
 * Restart again to see what can be read back. Save goes through the store, while Export writes an
 * encrypted program file directly, so that a test can offer files the store has not written
 * itself. Error messages that a step should cause are announced with ExpectErrors before the store
 * meets them.
 */
using App.Tests.Frame;
using Wheelhouse;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using Wheelhouse.Lab.Store;

namespace App.Tests.Lab;

public sealed class ProgramStoreTests : FrameTest
{
    static ZylLabManager Store => ZylLabManager.Instance;
    static IEnumerable<string> Titles => Store.ScratchProjects.Select(program => program.Title);
    /// <summary>
    /// The folder is read anew at each use, so a test can set what is on disk at that moment
    /// against Titles, which the store reports.
    /// </summary>
    string[] ProgramFiles => Directory.GetFiles(PathOf("dsp_projects"));

    public ProgramStoreTests() => Restart();

    void Restart()
    {
        Start(Wired.BareWithRobot);
        Scene.Root.Add<ZylDeviceBridge>();
        FilesHelper.CopyFileToDataPath("FileList.txt");
        Languages.SetCurrentLanguageType(ZylLanguageType.en);
        Languages.LoadLanguageFile();
    }

    /// <summary>
    /// Title and code are set before SaveProject, so a single save writes both. Tests use the
    /// returned object for its GuidNum.
    /// </summary>
    static ZylScratchProject Save(string title, string code = "")
    {
        var program = Store.NewProject();
        program.Title = title;
        program.PythonCode = code;
        Store.SaveProject(program);
        return program;
    }

    /// <summary>
    /// Encrypts with the store's own key and vector, so the store can read the file like one of its
    /// own without having been told of it.
    /// </summary>
    string Export(ZylScratchProject program, string file)
    {
        program.SaveWithAesEncrypt(PathOf(file), ZylLabManager.GetDspEncryptKey(), ZylLabManager.GetDspEncryptVector());
        return PathOf(file);
    }

    [Fact]
    public void A_file_far_longer_than_any_real_program_is_refused()
    {
        ExpectErrors("ZylScratchProject : path");
        // A run of # is one long Python comment, so length is the only ground for refusing it.
        // Both ways in are tried: by path the answer is null, by content it is a program whose
        // IsValid is false.
        string file = Export(new() { Title = "long", PythonCode = new('#', 5_000_000) }, "long.dsp");
        Assert.Null(Store.OnReceivedDspFile(file));
        Assert.False(Store.NewProjectWithContent(File.ReadAllText(file)).IsValid);
        Assert.Empty(Titles);
    }

    [Fact]
    public void Imports_and_new_programs_get_free_titles_and_the_last_saved_comes_first()
    {
        // The name holds a literal %25. Unescaping the plain path would look for "c++ 100%.dsp"
        // and miss the file, while the third import passes the path escaped and does need
        // unescaping.
        string file = Export(new() { Title = "a (b)" }, "c++ 100%25.dsp");
        foreach (string path in (string[])[file, file, Uri.EscapeDataString(file)]) Store.OnReceivedDspFile(path);
        // The brackets in the title are kept and the number goes behind them: the second import
        // becomes "a (b) (1)", the third "a (b) (2)", and the newest stands first.
        Assert.Equal(["a (b) (2)", "a (b) (1)", "a (b)"], Titles);
        Assert.Equal(3, ProgramFiles.Length);

        ExpectErrors("untitle number too large");
        // The answer Untitled-2 follows from these titles: 01 counts as 1, 3 is no obstacle, the
        // long number doesn't fit a 32-bit integer and gives the expected error, and ٢, an Arabic
        // digit two, doesn't take the 2.
        foreach (string title in (string[])["Untitled-01", "Untitled-3", "Untitled-99999999999", "Untitled-٢"]) Save(title);
        Assert.Equal("Untitled-2", Store.NewProject().Title);
        // A time that is no date must still let the list be sorted. NewProject lists its program
        // before it has been saved, which is why Untitled-2 is found here.
        Store.ScratchProjects[0].ModifyTime = "some day";
        Assert.Equal("Untitled-2", Titles.Last());
    }

    [Fact]
    public void Titles_guids_and_guide_names_never_lead_out_of_their_folders_and_come_back_after_a_restart()
    {
        // A path upwards, the parent folder, a Windows path with a reserved character, and 400
        // letters of three UTF-8 bytes each: 1200 bytes, where common Linux file systems allow 255
        // for a name.
        string[] names = ["../a/b", "..", "C:\\x?", new('语', 400)];
        foreach (string name in names)
        {
            // The code contains ]]>, which ends a CDATA section in XML, so it would come back cut
            // short if written into one as it is.
            var program = new ZylScratchProject { Title = name, GuidNum = name, PythonCode = "a[b[0]]>3" };
            Store.SaveProject(program);
            Store.SaveGuideWithName(name, $"blocks of {name}");
        }
        Restart();
        Assert.Equal(names.Length, ProgramFiles.Length);
        // One program and one guide for each of the four names make eight files below Folder. A
        // file written elsewhere would be missing from this count.
        Assert.Equal(2 * names.Length, Directory.GetFiles(Folder, "*.dsp", SearchOption.AllDirectories).Length);
        Assert.All(names, name =>
            Assert.Equal(("a[b[0]]>3", $"blocks of {name}"), (Store.GetProjectByGuid(name)!.PythonCode, Store.GetGuideWithName(name))));
    }

    [Fact]
    public void A_program_has_one_file_whatever_it_was_called_and_a_damaged_file_is_left_alone()
    {
        Export(new() { Title = "Kept" }, "dsp_projects/by hand.dsp");
        string gone = Export(new() { Title = "Gone" }, "dsp_projects/other.dsp");
        // The copy carries the same guid as other.dsp, so deleting "Gone" must remove both files.
        // The first 64 characters of it, in cut.dsp, can't be decrypted, and that file must stay.
        File.Copy(gone, PathOf("dsp_projects/copy.dsp"));
        File.WriteAllText(PathOf("dsp_projects/cut.dsp"), File.ReadAllText(gone)[..64]);
        ExpectErrors("lab:invalid dsp file", "AESDecrypt Failed");

        Store.DeleteProject(Store.ScratchProjects.Single(program => program.Title == "Gone"));
        var kept = Store.ScratchProjects.Single();
        Store.RenameProject(kept, "Renamed");
        // Renaming replaces "by hand.dsp" with a file named by title and guid. In ordinal order
        // the capital R comes before the small c.
        Assert.Equal([$"Renamed{kept.GuidNum}.dsp", "cut.dsp"], ProgramFiles.Select(Path.GetFileName).Order(StringComparer.Ordinal));

        // A folder in the place of the new file makes the rename fail. The old title must then
        // hold both in the store and after a restart.
        Directory.CreateDirectory(PathOf($"dsp_projects/Blocked{kept.GuidNum}.dsp"));
        Assert.ThrowsAny<Exception>(() => Store.RenameProject(kept, "Blocked"));
        Assert.Equal(["Renamed"], Titles);
        Restart();
        Assert.Equal(["Renamed"], Titles);
    }

    /// <summary>
    /// The file is missing, broken off, has another root element, or holds an index that is no
    /// number.
    /// </summary>
    [Theory]
    [InlineData(null)]
    [InlineData("<zyl><skills>")]
    [InlineData("<other><skills/></other>")]
    [InlineData("<zyl><skills><skill_project><guid>a</guid><index>x</index></skill_project></skills></zyl>")]
    public void Slots_are_recorded_whatever_their_file_held(string? before)
    {
        if (before is not null) File.WriteAllText(PathOf("skills.xml"), before);
        ZylScratchProject a = Save("A"), b = Save("B");
        Store.SetSkillProjectType(a, 10);
        // A program has one slot at a time, so moving it to 0 frees 10 and leaves "0" as the only
        // key.
        Store.SetSkillProjectType(a, 0);
        Assert.Equal(["0"], Store.SkillProjects.Keys);
        Store.SetSkillProjectType(b, 10);
        Restart();
        Assert.Equal(("A", 10), (Store.ProjectBySkillIndex("0")!.Title, Store.SkillTypeForProject(b)));

        // After Restart the program is fetched again by its guid. The older objects a and b still
        // serve for the IsSkill questions below.
        Store.DeleteProject(Store.GetProjectByGuid(b.GuidNum)!);
        Assert.DoesNotContain(b.GuidNum, File.ReadAllText(PathOf("skills.xml")));
        Assert.Equal((true, false, false), (Store.IsSkill(a), Store.IsSkill(b), Store.IsSkill(null)));
    }

    [Fact]
    public void What_another_window_has_put_into_a_slot_stays_there()
    {
        var program = Save("A");
        Store.SetSkillProjectType(program, 0);
        string file = PathOf("skills.xml"), theirs = "<skill_project><guid>theirs</guid><index>10</index></skill_project>";
        // The entry is added behind the store's back, so the next change must start from the file
        // and not from what the store last knew. The index -1 then takes only this program out.
        File.WriteAllText(file, File.ReadAllText(file).Replace("</skills>", $"{theirs}</skills>"));
        Store.SetSkillProjectType(program, -1);
        Assert.Equal((true, false), (File.ReadAllText(file).Contains("theirs"), File.ReadAllText(file).Contains(program.GuidNum)));
    }

    [Fact]
    public void An_opened_file_is_taken_in_and_stays_the_users()
    {
        List<string> events = [];
        // The opened file is set before the controller is added, and one frame is enough for it to
        // be taken in.
        Outside.Current.OpenedFile = Export(new() { Title = "Walk" }, "my robot.dsp");
        EventMachine.Register(DspReceiverEvent.GetDspPath, (ZylScratchProject program) => events.Add(program.Title));
        Toast.ToastAction = (_, sheme) => events.Add($"{sheme}");
        var intake = Scene.Root.Add<ZylDspReceiveController>();
        Headless.Run();

        ExpectErrors("invaild dsp file", "missing.dsp", "can't be taken in");
        File.WriteAllText(PathOf("empty.dsp"), "");
        foreach (string file in (string[])["picture.png", "missing.dsp", "empty.dsp"]) intake.RecerveDspCallBack(PathOf(file));
        Assert.Equal(["Walk", "Sucess"], events);
        Assert.Equal(["Walk"], Titles);
        Assert.True(File.Exists(PathOf("my robot.dsp")));

        // A file in the folder's place makes saving fail. This must give an error toast and leave
        // nothing behind in Inbox.
        Directory.Delete(PathOf("dsp_projects"), recursive: true);
        File.WriteAllText(PathOf("dsp_projects"), "in the folder's way");
        intake.RecerveDspCallBack(PathOf("my robot.dsp"));
        Assert.Equal(["Walk", "Sucess", "Error"], events);
        Assert.Empty(Directory.GetFiles(PathOf("Inbox")));
    }

    [Fact]
    public void The_tree_of_skills_keeps_its_entries_and_one_custom_skill()
    {
        string first = SkillsManager.SaveSkillsData("one")!, second = SkillsManager.SaveSkillsData("two")!;
        SkillsManager.UploadSkillType(first, 1);
        // Only one skill can be of type 1, so giving it to the second sets the first back to 0.
        SkillsManager.UploadSkillType(second, 1);
        SkillsManager.SaveLABToXML();
        Restart();
        Assert.Equal([first, second], SkillsManager.GetAllSkillsNode());
        Assert.Equal((second, 0), (SkillsManager.GetCustomSkillNode(), SkillsManager.GetValue<int>(first, "type")));

        Scene.Root.Add<ZylCommandController>();
        Scene.Root.Add<ZylConnectionController>();
        SystemManager.StartSystem<SystemUploadScratch>();
        Headless.Seconds(1);
        // The robot's answer names the skill without the first two characters of its node name.
        // Only that skill may count as uploaded, and losing the link takes the mark away again.
        App.Robot.Push(ZylKeys.ZylVyrmekSystemScratchCallback, $$"""{"key":"{{second[2..]}}","resultCode":0}""");
        Headless.Run(2);
        Assert.Equal((false, true), (SkillsManager.GetValue<bool>(first, "upload"), SkillsManager.GetValue<bool>(second, "upload")));
        App.Robot.Drop();
        Headless.Run(2);
        Assert.False(SkillsManager.GetValue<bool>(second, "upload"));
    }
}
