/*
 * Lets the user choose the environments of the lab and its courses, converts program files between
 * enciphered and plain text, and makes Python programs from block programs. The dropdowns write
 * straight to the lab manager. DecryptDsp and EncryptDsp share Convert and differ only in source
 * folder and cipher; both write to the plain folder.
 */
using System.Text.RegularExpressions;
using Engine;
using Wheelhouse.Accounts;
using Wheelhouse.Frame;
using Wheelhouse.Lab.Store;

namespace Wheelhouse.Tools;

/// <summary>A page for those who work on the lab: where its pages come from, and its program files in plain text.</summary>
public sealed partial class ViewLab : UITool
{
    static ZylLabManager Store => ZylLabManager.Instance;
    static string ProgramFolder => Common.GetPersistentDataPath + "/dsp_projects";
    /// <summary>
    /// Lies inside the program folder, but Directory.GetFiles doesn't look into subfolders, so
    /// DecryptDsp doesn't pick up its own results.
    /// </summary>
    static string PlainFolder => ProgramFolder + "/decrypted_project";

    Dropdown mLabEnvironmentDropdown => In<Dropdown>("LabEnvironmentNode");
    Dropdown mCourseEnvironmentDropDown => In<Dropdown>("CourseEnvironmentNode");

    public override string GetName() => "实验室";

    protected override void OnCreate()
    {
        Fill(mLabEnvironmentDropdown, Store.mLabEnvironment);
        Fill(mCourseEnvironmentDropDown, Store.mCourseEnvironment);

        static void Fill(Dropdown list, LabEnvironment current)
        {
            list.Options = Enum.GetNames<LabEnvironment>();
            // The cast takes the enum's number as the place in the list, which needs values that
            // run from 0 without gaps.
            list.SetSilently((int)current);
        }
    }

    void SetLabEnvironment(LabEnvironment environment) => Store.mLabEnvironment = environment;
    void SetCourseEnvironment(LabEnvironment environment) => Store.mCourseEnvironment = environment;

    void DecryptDsp() => Convert(ProgramFolder, AESCrypt.decryptAES, "Decrypt");

    /// <summary>Enciphers the files in place. Moving them back among the programs is left to the user.</summary>
    void EncryptDsp() => Convert(PlainFolder, AESCrypt.encryptAES, "Encrypt");

    void Convert(string folder, Func<string, string, string, bool, string> cipher, string verb)
    {
        // Creates the program folder too, as its parent, so that listing either folder doesn't
        // fail when it is missing.
        Directory.CreateDirectory(PlainFolder);
        // The names are gathered before any file is written, because EncryptDsp writes into the
        // folder that it lists. The test is case-sensitive: "a.dsp" passes, "a.Dsp" doesn't.
        string[] names = [.. Directory.GetFiles(folder).Select(file => Path.GetFileName(file))
            .Where(static name => name.Contains("dsp") || name.Contains("DSP"))];
        foreach (string name in names)
        {
            string text = File.ReadAllText($"{folder}/{name}"), result = $"{PlainFolder}/{name}";
            Files.Replace(result, cipher(text, ZylLabManager.GetDspEncryptKey(), ZylLabManager.GetDspEncryptVector(), false));
            Debuger.Log($"{verb}：{verb.ToLowerInvariant()}FilePath:{result}");
        }
        Debuger.Log($"{verb}：Complete");
        Show("Outcome", $"{verb}ed {names.Length} files");
    }

    /// <summary>Makes a Python program of a copy of each block program.</summary>
    void BlockDspToPythonDsp()
    {
        // ToList fixes the selection before the loop adds copies to the store. The index is taken
        // before the filter, so the log gives the place among all programs.
        var blocks = Store.ScratchProjects.Index().Where(static one => one.Item.CodeType != DspCodeType.Python).ToList();
        foreach (var (index, program) in blocks)
        {
            var copy = Store.AddCopy(program);
            copy.CodeType = DspCodeType.Python;
            copy.PythonCode = IndentedComment().Replace(copy.PythonCode, "\n");
            Store.SaveProject(copy);
            Debuger.Log($"BlockDspToPythonDsp: Saved pyProject: {copy.Title},index:{index}");
        }
        Debuger.Log("BlockDspToPythonDsp: Complete");
        Show("Outcome", $"Converted {blocks.Count} programs");
    }

    /// <summary>
    /// Matches a whole line that holds only a comment indented by at least one whitespace
    /// character, with the line breaks around it. Putting one break in its place turns "a\n  #
    /// x\nb" into "a\nb". A comment that follows code on the same line stays.
    /// </summary>
    [GeneratedRegex(@"(^|\n)[\s] *#[^\n]+(\n|$)")]
    private static partial Regex IndentedComment();
}
