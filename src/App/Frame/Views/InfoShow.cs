using Engine;

namespace Wheelhouse.Frame;

/// <summary>
/// Prompts: the user has to acknowledge something, to decide or to choose. Nobody waits for the answer, it comes to the callbacks.
/// Title and buttons that are left out have their usual texts.
/// Whoever shows a prompt because of something that may pass by itself says "until" when. Such a prompt closes then, and while it stands
/// the same message isn't shown once more.
/// </summary>
public static class InfoShow
{
    /// <summary>No prompt opens over one with a higher id: so many at once can only come from an endless loop.</summary>
    const int MaxInfosShows = 28;

    /// <summary>Whether prompts open. While they don't, whoever asks gets no answer.</summary>
    public static bool EnablePrompt
    {
        get => !Application.Current.Part<Switch>().IsOff;
        set => Application.Current.Part<Switch>().IsOff = !value;
    }

    /// <summary>The node that holds the prompts, the newest last; null while none stands.</summary>
    public static Node? Layer => UIViewRoot.Instance?.Node.Find("ViewInfoShow");

    /// <summary>The id of the newest prompt, which is how many lie beneath it; -1 while none stands.</summary>
    public static int CurrentInfoShowID => (Layer?.Children.Count ?? 0) - 1;

    /// <summary>A message with one button.</summary>
    public static ViewInfoShow? ShowPrompt(
        string info, Action? action = null, string? title = null, string? actionText = null, Func<bool>? until = null) =>
        Find(info, until) ?? Show(info, until, PromptType.Normal, info, action, title, actionText);

    /// <summary>A question with a button that confirms and one that cancels. Returns it, for whoever may have to withdraw it.</summary>
    public static ViewInfoShow? ShowSelectPrompt(string info, Action? action, Action? cancel = null, string? title = null,
        string? cancelText = null, string? actionText = null, Func<bool>? until = null) =>
        Find(info, until) ?? Show(info, until, PromptType.Select, info, action, cancel, title, cancelText, actionText);

    /// <summary>A list, one entry of which is chosen. The action is told its place.</summary>
    public static void ShowMultiSelectPrompt(IReadOnlyList<string> selectInfoList, int currentSelectID, Action<int>? action,
        Action? cancel = null, string? title = null, string? cancelText = null, string? actionText = null, Func<bool>? until = null) =>
        Show(title, until, PromptType.MultiSelect, selectInfoList, currentSelectID, action, cancel, title, cancelText, actionText);

    /// <summary>Closes all prompts; no callback runs.</summary>
    public static void ClosePrompt()
    {
        if (UIViewRoot.ViewIsExist(ModuleType.MT_InfoShow)) CommonEvents.CloseView(ModuleType.MT_InfoShow);
    }

    /// <summary>The prompt that says the same already, for one with a cause that can pass.</summary>
    static ViewInfoShow? Find(string info, Func<bool>? until) => until is null ? null
        : Layer?.Children.Select(static node => node.Get<ViewInfoShow>()!)
            .FirstOrDefault(prompt => prompt.Stands && prompt.Message == info);

    /// <param name="subject">What the log says of a prompt that is refused.</param>
    static ViewInfoShow? Show(string? subject, Func<bool>? until, PromptType type, params object?[] content)
    {
        if (!EnablePrompt) return null;
        if (CurrentInfoShowID > MaxInfosShows)
        {
            Debuger.LogError($"弹窗过多:{subject}");
            return null;
        }
        if (Layer is null) CommonEvents.OpenView(ModuleType.MT_InfoShow);
        var prompt = Application.Current.Scene.Open("InfoShowNode", Layer!).Get<ViewInfoShow>()!;
        prompt.Until = until;
        EventMachine.SendEvent(CommonEventID.Event_UIView_InfoShow, [type, .. content, prompt.ID]);
        return prompt;
    }

    sealed class Switch
    {
        public bool IsOff;
    }
}
