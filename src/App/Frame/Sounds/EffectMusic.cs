namespace Wheelhouse.Frame;

/// <summary>The scene's way to the music.</summary>
public sealed class EffectMusic : SceneSingleton<EffectMusic>
{
    public Music Audio => field ??= Application.Current.Part<Sounds>().Music;

    /// <summary>Fades over to a piece; null is silence.</summary>
    public void Play(string? name) => Audio.Play(name);
}
