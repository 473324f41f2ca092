/*
 * Checks the firmware rules that need neither robot nor server: reading release descriptions,
 * choosing the newest entry and its note, matching the compatibility list, wording a failed
 * transfer, and packing archives. Most tests hand text to a static method and compare the result.
 * The last one works on files and runs the application so that the packer can report its end.
 */
using System.Formats.Tar;
using App.Tests.Frame;
using Engine;
using Wheelhouse.Frame;
using Wheelhouse.Maintenance;

namespace App.Tests.Maintenance;

public sealed class FirmwareRulesTests : FrameTest
{
    /// <summary>
    /// Builds a small valid description in which a test spoils one part through an argument. The
    /// size "12a" is no number on purpose, and the second module has no version or id to vary.
    /// </summary>
    static string Description(string version = "1.2", string file = "a.bin", string header = "sig") =>
        $"""{header}<zyl><d id="x"><f><r version="{version}"><m id="1" size="12a">{file}</m><m size="7">b</m></r></f></d></zyl>""";

    [Fact]
    public void A_description_needs_a_header_and_names_no_paths()
    {
        var release = FirmwareUtils.ParserCFGByContent(Description(header: "\0") + "\0\0", "c/")!;
        // The unreadable size becomes 0 instead of spoiling the release, and zero characters after
        // the text do no harm. File names are put together from the folder, the version and the
        // name.
        Assert.Equal([("c/1.2/a.bin", 0), ("c/1.2/b", 7)], release.mModuleList.Select(module => (module.filename, module.size)));
        // One fault each: no text, no header, a cut end, no release, versions that are paths,
        // empty or dots with a blank, and a document type that declares an entity.
        string[] unreadable =
        [
            "", Description(header: ""), Description()[..^3], "x<zyl><d/></zyl>", Description("../.."), Description(""), Description(".. "),
            Description(file: "&e;", header: "<!DOCTYPE zyl [<!ENTITY e 'a'>]>"),
        ];
        Assert.All(unreadable, text => Assert.Null(FirmwareUtils.ParserCFGByContent(text, "c/")));
        // A bad file name does not reject the release but empties its whole list, so the sound
        // module b is missing too.
        foreach (string path in (string[])["../a", "..\\a", "C:a", ""])
            Assert.True(FirmwareUtils.ParserCFGByContent(Description(file: path), "c/") is { version: "1.2", mModuleList: [] });
    }

    [Fact]
    public void The_newest_entry_gives_the_note_of_the_users_language_or_none()
    {
        // The notes expected below are those of 1.10, so it wins over 1.9 and also over 1.10.5,
        // which has none. Entries that are no objects or hold a path are passed over.
        var newest = VersionFile.getHigestVersionFile(VersionFile.ParseVersionList("""
            [{"product_version":1.9},"?",{"product_version":"../2"},
            {"product_version":"1.10","release_note":{"zh_cn":"%E6%96%B0","en":"a+b"}},
            {"product_version":"1.10.5"}]
            """))!;
        // Traditional Chinese takes the zh_cn note and Korean the English one, both decoded from
        // their URL form; Japanese gets an empty text.
        Assert.Equal(["新", "a b", ""], new[] { ZylLanguageType.zhHant, ZylLanguageType.ko, ZylLanguageType.ja }.Select(newest.Note));
    }

    /// <summary>
    /// An entry counts with its closing comma and directly after the one before: a missing comma or
    /// a line break gives -1. Malformed entries are skipped, so the last list still yields 7.
    /// </summary>
    [Theory]
    [InlineData("A[3],B[6],", 6), InlineData("A[3],B[6]", -1), InlineData("A[3],\nB[6],", -1), InlineData("B[x],B6,B[7],", 7)]
    public void Only_whole_entries_of_the_compatibility_list_count(string list, int number) =>
        Assert.Equal(number, SystemVersionComparison.GetMatchVersion(list, "B"));

    [Theory]
    [InlineData("HUAWEI P", "OS 10 / API-29", Reachability.Carrier, true), InlineData("HUAWEI P", "OS 8.1", Reachability.Carrier, false)]
    [InlineData("HUAWEI P", "OS 10", Reachability.Local, false), InlineData("Other", "OS 10", Reachability.Carrier, false)]
    public void One_make_of_phone_is_told_to_switch_carrier_data_off(string model, string system, Reachability network, bool told) =>
        Assert.Equal(told, TransferFailure.Keys(model, system, network).Text == "setting_system_firmwareupgrade_fail_desc");

    [Fact]
    public void Only_the_last_packing_ends_and_an_archive_stays_in_its_folder()
    {
        foreach (string name in (string[])["a.bin", "a.bin.meta", "sub/b.bin"]) Files.Replace(PathOf($"release/{name}"), name);
        var packer = new FirmwarePacker();
        List<string> ended = [];
        packer.StartTar(PathOf("release"), PathOf("p.tar"), error => ended.Add($"first{error}"));
        // The same target again before the first packing has reported: the first callback must
        // stay silent. An error would be appended to the name, so a bare "second" also means
        // success.
        packer.StartTar(PathOf("release"), PathOf("p.tar"), error => ended.Add($"second{error}"));
        Headless.Run(2);
        Assert.Equal(["second"], ended);
        Assert.True(FirmwareUtils.UnpackTarFiles(PathOf("p.tar"), PathOf("out")));
        // The .meta file and the subfolder were left out when packing.
        Assert.Equal([PathOf("out/a.bin")], Directory.GetFileSystemEntries(PathOf("out")));

        // The entry's name leads out of the target folder. The writer is disposed before the
        // archive is read, as its end is written then.
        using (var tar = new TarWriter(File.Create(PathOf("evil.tar")))) tar.WriteEntry(PathOf("release/a.bin"), "../escaped");
        Assert.False(FirmwareUtils.UnpackTarFiles(PathOf("evil.tar"), PathOf("out")));
        Assert.False(File.Exists(PathOf("escaped")));
    }
}
