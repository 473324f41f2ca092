using Engine;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.Lab.Store;

namespace Wheelhouse.Cockpit;

/// <summary>Starts and stops the program in the first skill slot.</summary>
public sealed class CustomSkillPanel : Component
{
    /// <summary>The buff that the robot has while the program runs.</summary>
    static int Buff => GameRules.Alone.CustomSkill.BuffID;

    [At("Loading")] readonly Node spinner = null!;

    /// <summary>Passes a request to start or to stop on to the robot, and tells whether it was accepted.</summary>
    public event Action<bool, Action<bool>>? Asked;

    /// <summary>Told whether the program runs now.</summary>
    public event Action<bool>? Changed;

    /// <summary>Stays true until the robot reports the end, also when the page has hidden the panel.</summary>
    public bool IsCustomSkillRuning { get; private set; }

    /// <summary>Whether a request to stop is under way.</summary>
    public bool IsCustomSkillStoping => spinner.Active;

    /// <summary>Whether the program counts as running only once the robot reports its buff, not when it accepts the request.</summary>
    public bool WaitsForBuff { get; set; }

    public void Start()
    {
        if (IsCustomSkillRuning) return;
        if (ZylLabManager.Instance.ProjectBySkillIndex("0") is null) Refuse("popup_APM_desc");
        else Asked?.Invoke(true, OnStartAnswer);
    }

    /// <summary>The program has ended only when the robot says that its buff is gone.</summary>
    public void OnStopCustomSkill()
    {
        if (!IsCustomSkillRuning || IsCustomSkillStoping) return;
        spinner.Active = true;
        Asked?.Invoke(false, OnStopAnswer);
    }

    public void OnBuff(int buff, bool active)
    {
        if (buff == Buff && active != IsCustomSkillRuning && (WaitsForBuff || !active)) SetRunning(active);
    }

    /// <summary>Counts the program as ended: a robot that is gone can't report the end.</summary>
    public void Forget() => OnBuff(Buff, active: false);

    static void Refuse(string reason) => Toast.Tell(reason, ToastSheme.Error);

    void OnStartAnswer(bool started)
    {
        if (!started) Refuse("popup_APM_send_failed");
        else if (!WaitsForBuff && !IsCustomSkillRuning && !Destroyed) SetRunning(true);
    }

    void OnStopAnswer(bool stops)
    {
        if (stops) return;
        spinner.Active = false;
        // A robot that is out of reach has refused nothing, and ends the program by itself
        if (ControllerFactory.Current.IsConnect) Debuger.LogError(Languages.GetTextByKey("popup_APM_stop_failed"));
    }

    void SetRunning(bool runs)
    {
        Node.Active = IsCustomSkillRuning = runs;
        spinner.Active = false;
        Changed?.Invoke(runs);
    }
}
