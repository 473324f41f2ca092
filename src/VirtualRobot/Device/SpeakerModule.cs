using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>The speaker. Having no voice, the virtual robot speaks by toasts.</summary>
public sealed class SpeakerModule : RobotModule
{
    ZylLanguageType? reported;

    /// <summary>The language that it speaks; null for that of the application, until one is chosen.</summary>
    internal ZylLanguageType? Voice { get; private set; }

    /// <summary>Off, its microphone and its motors are silent.</summary>
    internal bool MakesSounds { get; private set; }

    internal override void OnCreate()
    {
        Keys.Set(ZylVyrmekSystemSoundEnabled, true);
        Keys.Set(ZylVyrmekSystemSpeakerVolumn, 60);
        Keys.Remember(ZylVyrmekSystemSoundEnabled, ZylVyrmekSystemSpeakerVolumn);
        if (Memory.Get<ZylLanguageType?>(nameof(Voice), null) is { } voice && Speaks(voice)) Voice = voice;

        On(ZylVyrmekSystemSoundEnabled, OnStart);
        On(ZylVyrmekSystemSpeakerVolumn, () => Play("ready"));
        RefuseIf<ZylLongParamValue>(ZylVyrmekSystemSpeakerLanguage, static code => !Speaks(LanguageOf(code)));
        On<ZylLongParamValue>(ZylVyrmekSystemSpeakerLanguage, code =>
        {
            Voice = LanguageOf(code);
            Memory.Set(nameof(Voice), Voice);
            Say("robot_voice_greeting");
        });
    }

    internal override void OnStart() => MakesSounds = Keys.Get<ZylBoolParamValue>(ZylVyrmekSystemSoundEnabled).BoolValue;

    internal override void OnUpdate()
    {
        var language = Voice ?? Languages.CurrentLanguageType;
        if (language == reported) return;
        reported = language;
        Keys.Set(ZylVyrmekSystemSpeakerLanguage,
            (long)Languages.AppLanguageType2RobotLanguageType(Speaks(language) ? language : ZylLanguageType.zh));
    }

    /// <summary>Spoken, the two Chinese scripts are one language.</summary>
    static bool Speaks(ZylLanguageType language) => Enum.IsDefined(language) && language != ZylLanguageType.zhHant;

    static ZylLanguageType LanguageOf(ZylLongParamValue code) => Languages.RobotLanguageType2AppLanguageType((ZylLanguageType)code.value);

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
