using Engine;

namespace Wheelhouse.Frame;

/// <summary>A sound effect as a node of the scene, which lasts until it has been heard.</summary>
public sealed class EffectSound : Component
{
    static Sounds mAudio => Application.Current.Part<Sounds>();

    public static EffectSound CreateSound(string name, float volume = 1)
    {
        mAudio.Play(name, volume);
        return Application.Current.Scene.Root.AddChild(name).Add<EffectSound>();
    }

    protected override void OnUpdate(float seconds)
    {
        if (!mAudio.IsWaiting(Node.Name) && !mAudio.IsPlaying(Node.Name)) Node.Destroy();
    }
}
