using Engine;

namespace Wheelhouse.Frame;

/// <summary>The question whether to leave a game, with texts of the game's own, given by their keys. Escape stays.</summary>
static class LeaveQuestion
{
    /// <param name="page">The question goes with it.</param>
    public static void Ask(Component page, string question, string stay, string leave, Action onLeave, string? title = null) =>
        InfoShow.ShowSelectPrompt(Languages.GetTextByKey(question), onLeave, title: title is null ? null : Languages.GetTextByKey(title),
            cancelText: Languages.GetTextByKey(stay), actionText: Languages.GetTextByKey(leave), until: () => page.Destroyed);
}
