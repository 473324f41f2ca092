/*
 * Looks up the texts for the given keys and passes them to InfoShow, as a notice through Tell or
 * as a question through Ask.
 */
using Wheelhouse.Frame;

namespace Wheelhouse.Settings;

/// <summary>The prompts of the settings, by the keys of their texts.</summary>
static class Prompts
{
    public const string NotConnected = "setting_connect_notconnect_desc";

    public static void Tell(string text, string title = "common_popup_normal", Action? then = null) =>
        InfoShow.ShowPrompt(Text(text), then, Text(title));

    /// <summary>
    /// InfoShow takes the label for no before the one for yes, the reverse of the order here.
    /// </summary>
    public static InfoShowNode? Ask(string text, string title, Action agree, string yes = "common_confirm", string no = "common_cancel") =>
        InfoShow.ShowSelectPrompt(Text(text), agree, null, Text(title), Text(no), Text(yes));

    static string Text(string key) => Languages.GetTextByKey(key);
}
