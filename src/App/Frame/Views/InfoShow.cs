using Engine;

namespace Wheelhouse.Frame;

/// <summary>
/// Prompts: the user has to acknowledge something, to decide or to choose. Nobody waits for the answer, it comes to the callbacks.
/// Title and buttons that are left out have their usual texts.
/// </summary>
public static class InfoShow
{
    /// <summary>Whoever asks more often than this at once asks for ever.</summary>
    const int Most = 30;

    /// <summary>A message with one button.</summary>
    public static InfoShowNode? ShowPrompt(string info, Action? action = null, string? title = null, string? actionText = null)
    {
        if (Open("Message", info, title) is not { } prompt) return null;
        prompt.SetMessage(info);
        prompt.SetConfirm(actionText, action);
        prompt.Scene.PlaySound("toast");
        return prompt;
    }

    /// <summary>A question with a button that confirms and one that cancels. Returns it, for whoever may have to withdraw it.</summary>
    public static InfoShowNode? ShowSelectPrompt(
        string info, Action? action, Action? cancel = null, string? title = null, string? cancelText = null, string? actionText = null)
    {
        if (Open("Question", info, title) is not { } prompt) return null;
        prompt.SetMessage(info);
        prompt.SetCancel(cancelText, cancel);
        prompt.SetConfirm(actionText, action);
        return prompt;
    }

    /// <summary>A list, one entry of which is chosen. The action is told its place.</summary>
    public static void ShowMultiSelectPrompt(IReadOnlyList<string> selectInfoList, int currentSelectID, Action<int>? action,
        Action? cancel = null, string? title = null, string? cancelText = null, string? actionText = null)
    {
        if (Open("Question", title, title) is not { } prompt) return;
        prompt.SetList(selectInfoList, currentSelectID);
        prompt.SetCancel(cancelText, cancel);
        prompt.SetConfirm(actionText, () =>
        {
            if (prompt.Selected >= 0) action?.Invoke(prompt.Selected);
        });
    }

    /// <summary>Closes all prompts; no callback runs.</summary>
    public static void ClosePrompt()
    {
        if (UIViewRoot.ViewIsExist(ModuleType.MT_InfoShow)) CommonEvents.CloseView(ModuleType.MT_InfoShow);
    }

    /// <param name="entrance">The animation by which the prompt appears.</param>
    static InfoShowNode? Open(string entrance, string? info, string? title)
    {
        if (UIViewRoot.Find<ViewInfoShow>() is null) CommonEvents.OpenView(ModuleType.MT_InfoShow);
        var prompts = UIViewRoot.Find<ViewInfoShow>()!.Node;
        if (prompts.Children.Count == Most)
        {
            Debuger.LogError($"弹窗过多:{info}");
            return null;
        }
        var prompt = prompts.Scene.Open("InfoShowNode", prompts).Get<InfoShowNode>()!;
        prompt.Node.Get<Animator>()!.Play(entrance);
        prompt.SetTitle(title);
        return prompt;
    }
}
