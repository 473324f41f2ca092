namespace Engine;

/// <summary>Plays movements that the template describes, by name.</summary>
public sealed class Animator : Component
{
    /// <summary>A change of one value during a clip: "0 > 1", or just where it ends.</summary>
    internal sealed record Track(Setting From, Setting To, bool HasFrom, float After, float Seconds, Ease Ease);

    internal sealed record Clip(string Name, float Seconds, int Loops, bool Back, IReadOnlyList<Track> Tracks);

    internal List<Clip> Clips { get; private set; } = [];

    /// <summary>The clip that plays each time the node is shown.</summary>
    public string Auto { get; set; } = "";

    public string? Playing { get; private set; }

    /// <summary>Told the name of a clip that has come to its end.</summary>
    public event Action<string>? Ended;

    /// <summary>Plays a clip from its start, in place of the one before.</summary>
    public void Play(string name, Action? done = null)
    {
        var clip = Clips.Find(clip => clip.Name == name) ?? throw new InvalidOperationException($"{Node.Path} has no animation \"{name}\"");
        Scene.Tweens.Stop(this);
        Playing = name;
        foreach (var track in clip.Tracks) Start(track, clip);
        if (clip.Loops == 0) return;
        Scene.Tweens.Run(this, clip.Seconds * clip.Loops, static _ => { }).Then(() =>   // no mere delay: it stands still with the tracks
        {
            Playing = null;
            done?.Invoke();
            Ended?.Invoke(name);
        });
    }

    public void Stop()
    {
        Scene.Tweens.Stop(this);
        Playing = null;
    }

    protected override void OnEnable()
    {
        if (Auto.Length > 0) Play(Auto);
    }

    protected override void OnDisable() => Stop();

    internal override void AfterCopy(Component original) => Clips = ((Animator)original).Clips;

    void Start(Track track, Clip clip)
    {
        var (owner, property) = track.To.TargetFrom(Node);
        var to = track.To.Value(property, Scene.Templates.Theme);
        var from = track.HasFrom ? track.From.Value(property, Scene.Templates.Theme) : property.Get(owner);
        if (track.HasFrom) property.Set(owner, from);
        var set = Blend.Of(owner, property, from, to) ?? (part => property.Set(owner, part < 1 ? from : to));
        Scene.Tweens.Run(this, clip.Seconds, t => set(Part(track, clip, t))).With(Eases.Linear).Loop(clip.Loops, clip.Back);
    }

    static float Part(Track track, Clip clip, float t) =>
        track.Ease(Math.Clamp((t * clip.Seconds - track.After) / Math.Max(track.Seconds, Engine.Scene.Tolerance), 0, 1));
}
