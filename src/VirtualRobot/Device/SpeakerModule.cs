using Wheelhouse.Bridge;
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

    /// <summary>Plays one of the application's sounds at the robot's volume.</summary>
    internal void Play(string sound, float semitones = 0)
    {
        float volume = Math.Clamp(Keys.Get<ZylLongParamValue>(ZylVyrmekSystemSpeakerVolumn).value / 100f, 0, 1);
        if (volume > 0) Application.Current.Part<Sounds>().Play(sound, volume, semitones: semitones);
    }

    /// <summary>Says the text of a key, with a value in place of its {0}.</summary>
    /// <param name="secret">The toast stays longer on the screen, and out of the log.</param>
    internal void Say(string textKey, string value = "", bool secret = false) => AppScene.Post(() =>
    {
        string text = Languages.GetTextByKey(textKey, Voice ?? Languages.CurrentLanguageType);
        Toast.MakeMessage(text.Replace("{0}", value), ToastSheme.Normal, secret);
    });
}
