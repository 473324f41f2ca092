using Engine;

namespace Wheelhouse.Frame;

/// <summary>A loop that follows a motor. It begins at a random place when it is first heard.</summary>
sealed class MotorLoop(string name, Sounds sounds)
{
    ClipVoice? voice;

    public void Set((float Volume, float Semitones) heard, float volume = 1, float pan = 0)
    {
        volume *= heard.Volume;
        if (volume > 0) voice ??= sounds.PlayMotor(name);
        if (voice is null) return;
        voice.Volume = volume;
        voice.Pan = pan;
        voice.Speed = Sounds.Speed(heard.Semitones);
    }

    public void End() => voice?.Stop();
}
