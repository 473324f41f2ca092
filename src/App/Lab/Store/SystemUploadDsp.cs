/*
 * Sends programs to the robot and keeps each request in pending until its outcome is known. Bus
 * events lead to Write, which adds a request and hands the program over; Finish removes it and
 * gives the answer. A plain upload ends with the write, an install with the robot's later report,
 * and a lost link ends all that are pending with false. On a new link both slots are cleared and
 * the stored skills are installed again through the same bus event.
 */
using System.Globalization;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylScratchResult;
using static Wheelhouse.Lab.Store.LABEventID;
using static Wheelhouse.Lab.Store.ZylScratchProjectSkillType;

namespace Wheelhouse.Lab.Store;

/// <summary>
/// Puts programs on the robot, to be run or into a slot, and fills the slots anew on every link. Each request is answered once.
/// </summary>
public sealed class SystemUploadDsp : ISystem
{
    sealed class Request(string guid, int slot, Action<bool>? answer)
    {
        public string Guid => guid;
        /// <summary>
        /// The slot Normal stands for a program that is only to be run; any other number is a skill
        /// slot.
        /// </summary>
        public bool IsInstall => slot != (int)Normal;
        public Action<bool>? Answer => answer;
    }

    /// <summary>
    /// The requests that are not done, the oldest first. An upload waits for the write, an install for the robot's result.
    /// </summary>
    readonly List<Request> pending = [];

    readonly Subscriptions subscriptions = new(ControllerFactory.Current);

    static ZylLabManager Store => ZylLabManager.Instance;
    static ZylCommandController Keys => ZylCommandController.Instance;

    public void start()
    {
        subscriptions.Bus(Event_UploadScratch, UploadProjectWithGuid);
        subscriptions.Bus(Event_UploadScratchWithProject, UploadProject);
        subscriptions.Bus(Event_InstallSkill, InstallSkillWithGuid);
        subscriptions.Bus(Event_UninstallSkill, UninstallSkillWithSkillIndex);
        // Comes after the bus handlers, because a report of a link makes AutoInstallSkill send
        // Event_InstallSkill, which needs its handler by then.
        ProgramResults.Listen(this, OnConnection, OnUploadScratchCallback);
    }

    public void stop()
    {
        Keys.StopListening(this);
        subscriptions.Dispose();
    }

    public static void OnInitScratchState() => EventMachine.SendEvent(Event_UpdateScratch, -1);

    void OnConnection(bool connected)
    {
        // The loop goes over a copy, since Finish takes requests out of pending and an answer may
        // add new ones.
        if (connected) AutoInstallSkill();
        else foreach (var request in pending.ToArray()) Finish(request, false);
    }

    static void AutoInstallSkill()
    {
        // Both slots are emptied first, so one for which the store has no project doesn't keep an
        // old skill.
        UninstallSkillWithSkillIndex((int)ApmSkill, null);
        UninstallSkillWithSkillIndex((int)FpvSkill, null);
        foreach (var (slot, project) in Store.SkillProjects)
        {
            // The store's slot keys are text, so "2" becomes 2 here, and a key that is no whole
            // number would throw.
            EventMachine.SendEvent(Event_InstallSkill, project.GuidNum, int.Parse(slot, CultureInfo.InvariantCulture),
                (bool installed) => Debuger.Log($"SystemUploadDsp:install skill {(installed ? "sucess" : "fail")}:{project.Title}"));
        }
    }

    void UploadProjectWithGuid(string guid, Action<bool>? answer)
    {
        Debuger.Log($"upload dsp :{guid}");
        // An unknown guid is answered right away and never enters pending.
        if (Store.GetProjectByGuid(guid) is not { } project)
        {
            answer?.Invoke(false);
            return;
        }
        Debuger.Log($"upload DSP: guid:{guid}    sign:{project.Sign}    rawContent:{project.RawContent}");
        Write(project, (int)Normal, answer);
    }

    void UploadProject(ZylScratchProject project, Action<bool>? answer)
    {
        Debuger.Log($"upload dsp project: {project.GuidNum}");
        Write(project, (int)Normal, answer);
    }

    void InstallSkillWithGuid(string guid, int slot, Action<bool>? answer)
    {
        Debuger.Log($"install dsp :{guid} at index : {slot}");
        if (Store.GetProjectByGuid(guid) is { } project)
        {
            Write(project, slot, answer);
        }
        else
        {
            Debuger.LogError($"install skill failed : cannot find project , project guid : {guid}");
            answer?.Invoke(false);
        }
    }

    static void UninstallSkillWithSkillIndex(int? slot, Action<bool>? answer)
    {
        if (slot is not null)
            Keys.performAction(ZylKeys.ZylVyrmekSystemUninstallScratchSkill, slot.Value, result => answer?.Invoke(result.Succeeded));
    }

    void Write(ZylScratchProject project, int slot, Action<bool>? answer)
    {
        var request = new Request(project.GuidNum, slot, answer);
        // Added before the value is sent, or a reply that comes at once would find nothing to
        // finish and the answer would be lost.
        pending.Add(request);
        var upload =
            new ZylUploadScratchParamValue { SkillIndex = slot, guid = request.Guid, sign = project.Sign, rawContent = project.RawContent };
        Keys.SetValueForKey(ZylKeys.ZylVyrmekSystemUploadScratch, upload, result =>
        {
            // A failed write ends either kind of request. A successful one ends only an upload,
            // while an install stays pending for OnUploadScratchCallback.
            if (!result.Succeeded || !request.IsInstall) Finish(request, result.Succeeded);
        });
    }

    void OnUploadScratchCallback(ZylScratchCallbackParamValue? value)
    {
        ProgramResults.Announce(value);
        if (value is null) return;
        // FindIndex gives -1 for a program that is not in the store, such as one sent with
        // Event_UploadScratchWithProject.
        EventMachine.SendEvent(Event_UpdateScratch, Store.ScratchProjects.FindIndex(project => project.GuidNum == value.key));
        // The range rests on the order of the values in ZylScratchResult, so moving them changes
        // which results end an install. Of several installs with the same guid, Find takes the
        // oldest, and one result ends just one.
        if (value.resultCode is >= Fail and <= InstallSkillTimeout
            && pending.Find(request => request.IsInstall && request.Guid == value.key) is { } install)
        {
            Finish(install, value.resultCode == InstallSkillSucceed);
        }
    }

    void Finish(Request request, bool succeeded)
    {
        // Remove tells whether the request was still pending, so a result that comes after a lost
        // link doesn't answer it again. Request is a plain class and is compared by identity,
        // which keeps two requests for one guid apart.
        if (pending.Remove(request)) request.Answer?.Invoke(succeeded);
    }
}
