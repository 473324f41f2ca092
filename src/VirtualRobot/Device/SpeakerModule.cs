using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>The speaker. Having no voice, the virtual robot speaks by toasts.</summary>
public sealed class SpeakerModule : RobotModule
{
    internal override void OnCreate()
    {
        Keys.Set(ZylVyrmekSystemSoundEnabled, true);
        Keys.Set(ZylVyrmekSystemSpeakerVolumn, 60);
    }

    /// <summary>Says the text of a key, with a value in place of its {0}.</summary>
    /// <param name="secret">The toast stays longer on the screen, and out of the log.</param>
    internal void Say(string textKey, string value = "", bool secret = false) =>
        AppScene.Post(() => Toast.MakeMessage(Languages.GetTextByKey(textKey).Replace("{0}", value), ToastSheme.Normal, secret));
}
