using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>The speaker. Having no voice, the virtual robot speaks by toasts.</summary>
public sealed class SpeakerModule : RobotModule
{
    /// <summary>The language that it speaks; null for that of the application.</summary>
    internal ZylLanguageType? Voice { get; set; }

    internal override void OnCreate()
    {
        Keys.Set(ZylVyrmekSystemSoundEnabled, true);
        Keys.Set(ZylVyrmekSystemSpeakerVolumn, 60);
    }

    /// <summary>Says the text of a key, with a value in place of its {0}.</summary>
    /// <param name="secret">The toast stays longer on the screen, and out of the log.</param>
    internal void Say(string textKey, string value = "", bool secret = false) => AppScene.Post(() =>
    {
        string text = Languages.GetTextByKey(textKey, Voice ?? Languages.CurrentLanguageType);
        Toast.MakeMessage(text.Replace("{0}", value), ToastSheme.Normal, secret);
    });
}
