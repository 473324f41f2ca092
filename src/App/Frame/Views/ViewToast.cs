using Engine;

namespace Wheelhouse.Frame;

/// <summary>Shows toasts as neighbours of the views: each stays on top by a rule of its own.</summary>
public sealed class ViewToast : UIView
{
    const float FadeSeconds = 0.3f, ShownSeconds = 3.1f, SecretSeconds = 7;

    readonly Queue<(string Text, ToastSheme Sheme, bool Secret)> waiting = [];
    ToastMessage? resident;

    public bool IsShowing => waiting.Count > 0;

    public void Show(string text, ToastSheme sheme, bool secret)
    {
        if (waiting.LastOrDefault().Text == text) return;
        waiting.Enqueue((text, sheme, secret));
        if (waiting.Count == 1) Run(ShowAll());
    }

    public void ShowResident(string key)
    {
        resident = Open();
        resident.Stay(key);
        FadeResident(0);
    }

    public void ClearResident()
    {
        resident?.Node.Destroy();
        resident = null;
    }

    /// <summary>The message that stays gives way to the others and to pages that hide it.</summary>
    public void FadeResident(float seconds) => resident?.Fade(waiting.Count > 0 || Toast.GetCurResidentToastHide ? 0 : 1, seconds);

    IEnumerator<Wait> ShowAll()
    {
        FadeResident(FadeSeconds);
        while (waiting.TryPeek(out var message))
        {
            Debuger.Log($"ToastMessage----->:{(message.Secret ? "***" : message.Text)} {message.Sheme}");
            Scene.PlaySound(message.Sheme == ToastSheme.Error ? "error" : "toast");
            var toast = Open();
            toast.Rise(message.Text, message.Sheme);
            yield return Wait.Seconds(message.Secret ? SecretSeconds : ShownSeconds);
            waiting.Dequeue();
            toast.Leave();
        }
        FadeResident(FadeSeconds);
    }

    ToastMessage Open() => Scene.Open("ToastMessageObj", Node.Parent).Get<ToastMessage>()!;
}
