/*
 * Turns keys into texts before InfoShow gets them, so a repeated prompt is recognised by its
 * translated message, not its key.
 */
namespace Wheelhouse.Frame;

/// <summary>Prompts by the keys of their texts. What "until" does, <see cref="InfoShow"/> says.</summary>
static class Prompts
{
    public const string NotConnected = "setting_connect_notconnect_desc";

    /// <summary>
    /// With "until" given, a prompt already standing with this message is returned and "then" is
    /// dropped.
    /// </summary>
    public static ViewInfoShow? Tell(string text, string title = "common_popup_normal", Action? then = null,
        string button = "common_confirm", Func<bool>? until = null) =>
        InfoShow.ShowPrompt(Text(text), then, Text(title), Text(button), until);

    /// <summary>
    /// InfoShow takes the cancelling label before the confirming one, the reverse of the order
    /// here.
    /// </summary>
    public static ViewInfoShow? Ask(string text, string title, Action? agree, string yes = "common_confirm", string no = "common_cancel",
        Action? cancel = null, Func<bool>? until = null) =>
        InfoShow.ShowSelectPrompt(Text(text), agree, cancel, Text(title), Text(no), Text(yes), until);

    static string Text(string key) => Languages.GetTextByKey(key);
}
