/*
 * Passing toasts wait in a queue that one coroutine, ShowAll, works off, while a single resident
 * toast stays until it is replaced or cleared. Events feed both. The resident's visibility is
 * derived in FadeResident from the queue, the hide flag and the screen guard, so whatever changes
 * one of these has to call it afterwards.
 */
using Engine;

namespace Wheelhouse.Frame;

/// <summary>Shows toasts as neighbours of the views: each stays on top by a rule of its own.</summary>
public sealed class ViewToast : UIView
{
    const float FadeSeconds = 0.3f, ShownSeconds = 3.1f, SecretSeconds = 7;
    const string MessageObj = "ToastMessageObj", toastAudioClip = "toast";

    /// <summary>The first one is on the screen.</summary>
    readonly Queue<ToastEntity> ToastMessageQueue = [];
    ToastMessage? ResidentToastObj, mShown;
    FrameTask? mShowing;
    /// <summary>
    /// The hide flag outlives the toast: a resident that arrives while it is set starts out
    /// invisible.
    /// </summary>
    bool isResidentToastHide, isScreenTaken;

    public bool IsShowing => ToastMessageQueue.Count > 0;

    Node ToastRoot => Node.Parent!;

    protected override void OnCreate()
    {
        if (!Scene.Templates.Has(MessageObj) || !SoundBook.Own.Sounds.ContainsKey(toastAudioClip))
            Debuger.LogError("can not find MessageObj or toastAudioClip");
        this.Bus(CommonEventID.Event_UIView_Toast, OnToast);
        this.Bus(ToastEvent.HideResidentToast, OnHideResident);
        this.Bus(ToastEvent.ClearResidentToast, OnClearResident);
        this.Bus(ToastEvent.DropToasts, OnDropToasts);
    }

    protected override void OnUpdate(float seconds)
    {
        // The guard is polled, and the resident is faded only in the frame where its answer
        // changes.
        if (isScreenTaken == ToastGuard.IsWhole) return;
        isScreenTaken = !isScreenTaken;
        FadeResident(0);
    }

    void OnToast(ToastEntity entity)
    {
        if (entity.isHide) OnHideResident(true);   // it may have been hidden before this view opened
        // Only the last in the queue is compared: A, A shows once, but A, B, A shows all three. As
        // the toast on the screen is still queued, repeating it is dropped too.
        if (entity.isResident)
        {
            ShowResidentMessage(entity);
        }
        else if (ToastMessageQueue.LastOrDefault()?.content != entity.content)
        {
            ToastMessageQueue.Enqueue(entity);
            // A count of 1 means that no ShowAll is running; otherwise the running one reaches the
            // new entry by itself.
            if (ToastMessageQueue.Count == 1) mShowing = Run(ShowAll());
        }
    }

    void OnHideResident(bool hide)
    {
        if (hide == isResidentToastHide) return;
        isResidentToastHide = hide;
        FadeResident(0);
    }

    void OnClearResident()
    {
        ResidentToastObj?.Node.Destroy();
        ResidentToastObj = null;
    }

    void OnDropToasts()
    {
        // The coroutine stops first, so that it can't dequeue from the emptied queue. The queue is
        // cleared before the fade, since IsShowing would keep the resident at 0.
        if (!IsShowing) return;
        mShowing?.Stop();
        EndShown();
        ToastMessageQueue.Clear();
        FadeResident(FadeSeconds);
    }

    void ShowResidentMessage(ToastEntity entity)
    {
        Debuger.Log($"ShowResidentMessage:{entity}");
        OnClearResident();
        ResidentToastObj = Open();
        ResidentToastObj.Node.Name = nameof(ResidentToastObj);
        ResidentToastObj.Stay(entity.content, entity.iconType);
        FadeResident(0);
    }

    /// <summary>The message that stays gives way to the others and to pages that hide it.</summary>
    void FadeResident(float seconds) =>
        ResidentToastObj?.Fade(IsShowing || isResidentToastHide || isScreenTaken ? 0 : 1, seconds);

    IEnumerator<Wait> ShowAll()
    {
        FadeResident(FadeSeconds);
        while (ToastMessageQueue.TryPeek(out var entity))
        {
            while (ToastGuard.IsWhole) yield return Wait.Frame;
            Debuger.Log($"ToastMessage----->:{entity}");
            Scene.PlaySound(entity.iconType == ToastIconType.Error ? "error" : toastAudioClip);
            mShown = Open();
            mShown.Rise(entity.content, entity.iconType);
            yield return Wait.Seconds(entity.isSecret ? SecretSeconds : ShownSeconds);
            // Removed only after its time is up, so IsShowing holds throughout, and the fade after
            // the loop finds the queue empty.
            ToastMessageQueue.Dequeue();
            EndShown();
        }
        FadeResident(FadeSeconds);
    }

    /// <summary>
    /// Also called while ShowAll still waits for the guard, when mShown is null.
    /// </summary>
    void EndShown()
    {
        mShown?.Leave();
        mShown = null;
    }

    ToastMessage Open() => Scene.Open(MessageObj, ToastRoot).Get<ToastMessage>()!;
}
