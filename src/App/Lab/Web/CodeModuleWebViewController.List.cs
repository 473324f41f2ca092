/*
 * Carries out what the page asks for stored programs: listing, reading, renaming, sharing,
 * deleting and downloading them, and moving them between skill slots. Handlers for one program
 * resolve it by guid through RequireProject, which sends the error itself, so they just stop on
 * null. A write that fails directly in a handler is answered by the TryWrite around it. The
 * callbacks of an install or a download may run after that has ended, so they wrap their writes in
 * TryWrite themselves.
 */
using System.Net;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using Wheelhouse.Lab.Store;
using static Wheelhouse.Lab.Store.LABEventID;
using static Wheelhouse.Lab.Store.ZylScratchProjectSkillType;
using static Wheelhouse.Lab.Web.WebAckErrorType;

namespace Wheelhouse.Lab.Web;

/// <summary>What the page's list does with stored programs.</summary>
public sealed partial class CodeModuleWebViewController
{
    /// <summary>The slots by the numbers that the page has for them.</summary>
    static readonly ZylScratchProjectSkillType[] slots = [Normal, FpvSkill, ApmSkill];

    protected override void OnGetScratchListData(VirtualWebMessage message) => AckList(message, Store.BlockProjects);

    protected override void OnGetPythonListData(VirtualWebMessage message) => AckList(message, Store.PythonProjects);

    protected override void OnSetProgramType(VirtualWebMessage message)
    {
        // The program is checked first, so when it isn't found, a missing type isn't reported as
        // well.
        if (RequireProject(message) is not { } program || Require(message, "type") is not { } type) return;
        // The numbers agree with the indexes in slots, so the page reads back what it set.
        // Anything but "1" and "2" means Normal.
        var slot = type switch { "1" => FpvSkill, "2" => ApmSkill, _ => Normal };
        // Must run before Record, because it finds the slot to clear by the type that the store
        // still holds.
        Uninstall(program);
        if (slot == Normal)
        {
            Record();
        }
        else
        {
            // The store is changed only once the install has reported success; otherwise the page
            // gets InstallAPMFailed.
            EventMachine.SendEvent(Event_InstallSkill, program.GuidNum, (int)slot, (bool installed) =>
            {
                if (installed) Record();
                else AckMessage(message, InstallAPMFailed);
            });
        }

        void Record()
        {
            // Acknowledged only after a successful write, since TryWrite has already sent the
            // error for a failed one.
            if (TryWrite(message, () => Store.SetSkillProjectType(program, (int)slot))) ackMessageIfNeeded(message);
        }
    }

    protected override void OnShareProgram(VirtualWebMessage message)
    {
        if (RequireProject(message) is not { } program) return;
        ZylControllerManager.Instance.GetNativeController().ShareFile(Store.PathForProject(program));
        ackMessageIfNeeded(message);
    }

    protected override void OnDeleteProgram(VirtualWebMessage message)
    {
        if (RequireProject(message) is not { } program) return;
        // Comes before the deletion, while the store can still tell which slot the program holds.
        Uninstall(program);
        EventMachine.SendEvent(Event_DeleteScratch, program.GuidNum, program.Sign);
        Store.DeleteProject(program);
        ackMessageIfNeeded(message);
    }

    protected override void OnGetProgramContent(VirtualWebMessage message)
    {
        var program = RequireProject(message);
        // Also set when the program wasn't found, so that an earlier one doesn't stay the program
        // being edited.
        Store.CurrentEditingProject = program;
        if (program is null) return;
        Reply(message, new ProgramContentParam(program.CodeType switch
        {
            DspCodeType.Scratch => program.ScratchDescription,
            DspCodeType.Python => program.PythonCode,
            _ => "",
        }));
    }

    protected override void OnRenameProgram(VirtualWebMessage message)
    {
        if (RequireProject(message) is not { } program || Require(message, "title") is not { } title) return;
        // An unchanged title skips the write but is still acknowledged. The title stored is the
        // one that GetUnusedTitle returns, which may not be the one asked for.
        if (title != program.Title) Store.RenameProject(program, Store.GetUnusedTitle(title, program.GuidNum));
        ackMessageIfNeeded(message);
    }

    protected override void OnGetRawDspContent(VirtualWebMessage message)
    {
        if (RequireProject(message) is { } program) Reply(message, new RawScratchContentParam(Store.EncryptedContentForProject(program)));
    }

    protected override void OnGetDspUrl(VirtualWebMessage message)
    {
        if (message["url"] is not { } url) return;
        Debuger.Log($"lab : download url : {url}");
        // The address arrives encoded: UrlDecode turns %3A into a colon, and also a plus sign into
        // a space.
        DspDownloadHandler.DownloadDsp(WebUtility.UrlDecode(url), text => TryWrite(message, () => Import(text)), _ =>
        {
            Debuger.LogError("lab : download dsp timeout.");
            AckMessage(message, DspDownloadTimeout);
        });

        void Import(string text)
        {
            // No program and an invalid one are treated alike: the start of the text is logged and
            // the page gets DspDownloadFailed.
            if (Store.NewProjectWithContent(text) is { IsValid: true } program)
            {
                AckMessage(message, Received(program));
            }
            else
            {
                Debuger.LogError($"lab : download dsp failed. {Shortened(text)}");
                AckMessage(message, DspDownloadFailed);
            }
        }
    }

    protected override void OnGetDeviceFirmwareVersion(VirtualWebMessage message) =>
        AckMessage(message, new VirtualWebAckDeviceFirmwareVersionMessage(ZylPlayerPrefs.GetString(Common.FirmwareVersionKey)));

    /// <summary>
    /// Each program's slot is sent as its index in slots, so FpvSkill becomes 1. For a type that
    /// isn't in the table IndexOf gives -1, which Max raises to 0, the index of Normal.
    /// </summary>
    void AckList(VirtualWebMessage message, List<ZylScratchProject> programs) =>
        AckMessage(message, new VirtualWebAckGetListDataMessage(programs.ConvertAll(static program => new ProgramListModuleParam(
            program.GuidNum, program.Title, program.CreatDate,
            Math.Max(0, Array.IndexOf(slots, (ZylScratchProjectSkillType)Store.SkillTypeForProject(program))), program.AppMinVersion))));

    static void Uninstall(ZylScratchProject program)
    {
        // Does nothing for a program that isn't a skill, so callers needn't check first.
        if (Store.IsSkill(program)) EventMachine.SendEvent(Event_UninstallSkill, Store.SkillTypeForProject(program));
    }

    string? Require(VirtualWebMessage message, string argument)
    {
        // Only null counts as missing; an empty text is passed on to the caller.
        if (message[argument] is null) AckMessage(message, ArgumentIsMissing);
        return message[argument];
    }

    ZylScratchProject? GetProjectFromMessage(VirtualWebMessage message) => Store.GetProjectByGuid(Require(message, "guid"));

    /// <summary>The program that a message names. A message without a guid gets both errors, one after the other.</summary>
    ZylScratchProject? RequireProject(VirtualWebMessage message)
    {
        var program = GetProjectFromMessage(message);
        if (program is null) AckMessage(message, GuidNotExist);
        return program;
    }
}
