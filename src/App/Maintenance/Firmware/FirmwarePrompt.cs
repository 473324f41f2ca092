using Wheelhouse.Frame;
using static Wheelhouse.Frame.Languages;

namespace Wheelhouse.Maintenance;

/// <summary>A prompt with one button, by the keys of its texts.</summary>
static class FirmwarePrompt
{
    public static InfoShowNode? Tell(string text, string title = "common_popup_normal", string button = "common_confirm", Action? then = null) =>
        InfoShow.ShowPrompt(GetTextByKey(text), then, GetTextByKey(title), GetTextByKey(button));
}
