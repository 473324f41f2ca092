/*
 * Checks what page messages do to the program store, to the robot's installed skills and to the
 * files on disk. Saved and Send from the base class bring programs in, and each test compares the
 * replies with the store or with the commands that the robot was told. Replies carry a code, where
 * 0 stands for success and others for a refusal. Steps build on the ones before them, so their
 * order within a test matters.
 */
using Wheelhouse.Lab.Store;

namespace App.Tests.Lab;

/// <summary>What pages do with stored programs and guides.</summary>
public sealed class PageStoreTests : LabTest
{
    [Fact]
    public void A_program_is_stored_exactly_and_renamed_installed_renewed_and_deleted()
    {
        // Holds characters with a meaning in an address (+, &, %), in JSON (quote, backslash, line
        // break) and outside ASCII, so a step that escapes too little or too often changes the
        // text.
        const string code = "# ä+&%'\"\\ wasd\npass";
        Open();
        // Saved returns the first program of the store, so each save must put its program in front
        // for the two to differ.
        var (program, other) = (Saved(code), Saved("pass"));
        string guid = program.GuidNum;
        Assert.Equal(["""f({"content":"# ä+&%'\"\\ wasd\npass"})"""], Send($"getProgramContent?cb_id=f&guid={guid}"));
        // The title is already taken by the other program, so the renamed one gets " (1)" added
        // instead of being refused.
        Assert.Equal([Ack], Send($"renameProgram?cb_id=f&guid={guid}&title={other.Title}"));
        Assert.Equal($"{other.Title} (1)", program.Title);

        Assert.Equal([Ack], Send($"setProgramType?cb_id=f&guid={guid}&type=2"));
        // The doubled brace is a single one in the pattern: the match may not cross the end of an
        // object, so guid and type must belong to the same program.
        Assert.Matches($"\"guid\":\"{guid}\"[^}}]*\"type\":2", Send("getPythonListData?cb_id=f").Single());
        // Drops the upload made by setProgramType, so that Single below sees only the one that
        // leaving causes.
        Forget();
        Assert.Equal([Ack], Send($"goMenu?{Draft("print('renewed')", guid)}"));
        Assert.Contains("renewed", Told("ZylVyrmekSystemUploadScratch").Single());

        // Deleting an installed program also removes it from the robot, in the order of commands
        // checked next. After that its guid is unknown, which gives code 2.
        Assert.Equal([Ack], Send($"deleteProgram?cb_id=f&guid={guid}"));
        Assert.Equal(["ZylVyrmekSystemUninstallScratchSkill", "ZylVyrmekSystemControlScratch"], Told().Select(line => line.Split(' ')[0]));
        Assert.Equal([Error(2)], Send($"shareProgram?cb_id=f&guid={guid}"));

        Robot.Drop();
        Headless.Seconds(1);
        // Without a link the skill cannot be installed, so the request is refused with code 5 and
        // the store must not list the program as a skill.
        Assert.Equal([Error(5)], Send($"setProgramType?cb_id=f&guid={other.GuidNum}&type=1"));
        Assert.Empty(Store.SkillProjects);
    }

    [Fact]
    public void A_write_that_fails_is_told_and_leaves_the_programs_as_they_are_stored()
    {
        Open();
        var stored = Saved("print('stored')");
        string markup = stored.RawContent;
        int before = Store.ScratchProjects.Count;
        // Puts a file where the folder was, so that every write of a program into that path fails.
        Directory.Delete(PathOf("dsp_projects"), recursive: true);
        File.WriteAllText(PathOf("dsp_projects"), "");
        foreach (string path in (string[])["saveDsp", "runBlock", "goMenu"])
        {
            string[] scripts = Send($"{path}?{Draft("pass")}");
            // The slice of 15 characters is just the length of the expected beginning, up to the
            // toast's type. The length of 2 rules out any further script, such as an
            // acknowledgement.
            Assert.Equal((path, """toast({"type":2""", Error(2), 2), (path, scripts[0][..15], scripts[1], scripts.Length));
            Assert.Contains(Error(2), Send($"{path}?{Draft("pass", stored.GuidNum)}"));
            // The new code must not stay in memory when it could not be written, or the program
            // would differ from its stored form.
            Assert.Equal(markup, stored.RawContent);
        }
        Assert.Equal(before, Store.ScratchProjects.Count);
        Assert.Contains("\"status\":4", Send("getCarStatus?cb_id=f").Single());
    }

    [Fact]
    public void Of_chosen_files_and_downloads_only_programs_come_in()
    {
        ExpectErrors("invaild dsp file", "AESDecrypt Failed", "download dsp failed", "download dsp timeout");
        Open();
        // A copy of a stored program serves as the valid file. Of the others, bad.dsp holds plain
        // text, and picture.png is named in a case but never written.
        File.Copy(Store.PathForProject(Saved("pass")), PathOf("good.dsp"));
        File.WriteAllText(PathOf("bad.dsp"), "no program");
        (string[] Files, int Received, string? Toast)[] cases =
        [
            (["bad.dsp", "good.dsp", "picture.png"], 1, "lab_import_dsp_fail2 _toast"),
            (["bad.dsp"], 0, "lab_import_dsp_fail1 _toast"),
            (["good.dsp"], 1, "lab_import_dsp_sucess_toast"),
            ([], 0, null),
        ];
        // The toast depends on how many came in: one text for all, one for some and one for none.
        // Choosing nothing gives no script at all.
        foreach (var (files, received, toast) in cases)
        {
            Robot.Machine.ChooseFiles = () => [.. files.Select(PathOf)];
            string[] scripts = Send("dspIntoLab", 5);
            Assert.Equal(received, scripts.Count(script => script.StartsWith("onReceiveDsp")));
            if (toast is null) Assert.Empty(scripts);
            else Assert.Contains(TextOf(toast), scripts[^1]);
        }
        Robot.Machine.ChooseFiles = () => throw new System.ComponentModel.Win32Exception();
        Assert.StartsWith("""toast({"type":2""", Send("dspIntoLab", 5).Single());

        // The address is escaped twice, so that it survives being read twice: %253A becomes %3A
        // and then a colon.
        Assert.Equal([Error(3)], Send("downloadDsp?cb_id=f&url=https%253A%252F%252Fnowhere.invalid%252Fa.dsp"));
        // The scheme is written out because Send adds it only to messages without "://", and this
        // address contains one. A file address is refused even though it leads to a valid program.
        Assert.Equal([Error(4)], Send($"control://downloadDsp?cb_id=f&url=file://{PathOf("good.dsp")}"));
    }

    [Fact]
    public void Guides_outlast_a_restart_and_a_finished_one_becomes_a_program()
    {
        Open("Course");
        Assert.Equal([Ack], Send("saveGuideXml?cb_id=f&scratchDescription=x"));
        // Escaped twice, so %257B%257D is kept as %7B%7D, which is what the page gets back after
        // the restart.
        Assert.Equal([Ack], Send("goGuideMenu?cb_id=f&guideName=Square&scratchDescription=%257B%257D"));
        const string finished = "saveFinishedGuideXml?cb_id=f&guideName=Lesson&scratchDescription=b&pythonCode=pass";
        // Without appMinVersion the message is refused with code 1. With it, it is carried out but
        // gets no reply, and the second round makes a second program with a numbered title.
        Assert.Equal([Error(1)], Send(finished));
        for (int i = 0; i < 2; i++) Assert.Empty(Send($"{finished}&appMinVersion=1"));

        StartLinked();
        Open("Course");
        Assert.Equal(["loadWorkspace(\"%7B%7D\")", Ack], Send("loadGuideXml?cb_id=f&guideName=Square"));
        // An unknown guide is no error: the page gets an empty workspace and an acknowledgement.
        Assert.Equal(["loadWorkspace(\"\")", Ack], Send("loadGuideXml?cb_id=f&guideName=Other"));
        Assert.Equal(["Lesson", "Lesson (1)"],
            Store.BlockProjects.Select(program => program.Title).Where(title => title.StartsWith("Lesson")).Order());
    }
}
