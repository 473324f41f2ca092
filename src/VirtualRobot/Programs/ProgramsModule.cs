using Wheelhouse.Bridge;
using Wheelhouse.Lab.Store;
using static Wheelhouse.Bridge.ZylControlScratchType;
using static Wheelhouse.Bridge.ZylKeys;
using static Wheelhouse.Bridge.ZylScratchResult;

namespace Wheelhouse.Virtual;

/// <summary>The user's programs on the robot: keeps them by guid and in slots, and runs one at a time.</summary>
public sealed class ProgramsModule : RobotModule
{
    const int NoSlot = (int)ZylScratchProjectSkillType.Normal, ButtonSlot = (int)ZylScratchProjectSkillType.ApmSkill;

    readonly Dictionary<string, ZylScratchProject> programs = [];

    /// <summary>A slot holds a guid, so uploading that program again renews the skill.</summary>
    readonly Dictionary<long, string> slots = [];

    ProgramRun? run;
    long runningSlot;

    public PythonSetup Python { get => field ??= new(Configuration.Current.PythonPath); set; }

    /// <summary>Whether a program runs, and as what.</summary>
    public ZylScratchState State => run?.State ?? ZylScratchState.Idle;

    /// <summary>The child process of the running program, once it has started.</summary>
    public int? ProcessId => run?.ProcessId;

    internal event Action? Ended;

    bool HasPower => Get<PowerModule>().IsOn;

    internal override void OnCreate()
    {
        Keys.DeclareMoments(ZylVyrmekSystemScratchCallback, ZylVyrmekSystemScratchExecuteState, ZylVyrmekSystemScratchErrorInfo,
            ZylVyrmekSystemScratchOutputInfo);
        On<ZylUploadScratchParamValue>(ZylVyrmekSystemUploadScratch, Upload);
        On<ZylLongParamValue>(ZylVyrmekSystemUninstallScratchSkill, slot =>
        {
            if (slots.Remove(slot.value) && runningSlot == slot.value) Stop();
        });
        RefuseIf<ZylControlScratchParamValue>(ZylVyrmekSystemControlScratch,
            order => order.type == Continue || order.type == ZylControlScratchType.Start && !CanStart(order.guid));
        On<ZylControlScratchParamValue>(ZylVyrmekSystemControlScratch, order => Control(order.type, order.guid ?? ""));
        // The application only confirms which of its sensors the robot has asked for
        Keep(ZylVyrmekSystemEnableAcceleratorSubscribe, ZylVyrmekSystemEnableGyroAttitudeAngleSubscribe,
            ZylVyrmekSystemEnableGyroRotationRateSubscribe);
    }

    internal override void OnLink(bool up)
    {
        if (!up && State != ZylScratchState.OfflineSkillRunning) Stop();
    }

    internal override void OnUpdate()
    {
        run?.Step();
        if (run is { HasEnded: true } || !HasPower) Stop();
    }

    internal override void OnStop() => Stop();

    /// <summary>The button on the robot: starts the program of its slot, or stops it. It needs no link.</summary>
    public void PressButton()
    {
        if (State == ZylScratchState.OfflineSkillRunning) Stop();
        else if (CanStart(ButtonSlot)) Start(ButtonSlot, ZylScratchState.OfflineSkillRunning);
    }

    /// <summary>Takes a line as if the running program had written it, for tools; false, and nothing done, when it is no turn.</summary>
    public bool Hear(string line)
    {
        if (ProgramTurn.TryRead(line) is not { } turn) return false;
        run?.OnTurn(turn);
        return true;
    }

    internal bool CanStart(int slot) => CanStart(slots.GetValueOrDefault(slot));

    internal void Start(int slot, ZylScratchState state) => Start(slots[slot], slot, state);

    internal void Stop()
    {
        if (run is not { } ending) return;
        run = null;
        ending.Dispose();
        Ended?.Invoke();
    }

    bool CanStart(string? guid) => HasPower && run is null && guid is not null && programs.ContainsKey(guid);

    void Start(string guid, int slot, ZylScratchState state)
    {
        run = new(Core, Python, guid, programs[guid], state);
        runningSlot = slot;
    }

    /// <summary>Signs are not compared, since every save changes them.</summary>
    void Upload(ZylUploadScratchParamValue upload)
    {
        var program = new ZylScratchProject(upload.rawContent ?? "");
        bool isSkill = upload.SkillIndex != NoSlot, taken = program.IsValid && !string.IsNullOrEmpty(upload.guid);
        if (taken) programs[upload.guid!] = program;
        if (taken && isSkill) slots[upload.SkillIndex] = upload.guid!;
        var (good, bad) = isSkill ? (InstallSkillSucceed, InstallSkillFailed) : (Success, Fail);
        Keys.Push(ZylVyrmekSystemScratchCallback, new ZylScratchCallbackParamValue { key = upload.guid, resultCode = taken ? good : bad });
    }

    void Control(ZylControlScratchType type, string guid)
    {
        switch (type)
        {
            case ZylControlScratchType.Start: Start(guid, NoSlot, ZylScratchState.Executing); break;
            case ZylControlScratchType.Stop or Exit when State == ZylScratchState.Executing || run?.Guid == guid: Stop(); break;
            case Delete: programs.Remove(guid); break;
            case DeleteAll: programs.Clear(); break;
        }
        if (run is not null && !programs.ContainsKey(run.Guid)) Stop();
    }
}
