using Engine;

namespace Wheelhouse.Frame;

/// <summary>Who may interrupt whom. What is interrupted fades out, it is never cut.</summary>
sealed class SoundPriorities(Func<Cue, float, Voice?> start)
{
    /// <summary>How many seconds a sound waits for a more important one to end.</summary>
    const float Patience = 0.6f;

    readonly List<(Sound Sound, Voice Voice)> playing = [];

    /// <summary>
    /// When each sound began last. Those of other robots have a pause of their own, or they would silence the own blaster.
    /// </summary>
    readonly Dictionary<(string Name, bool Others), double> started = [];

    Cue? waiting;
    double now, waitingUntil;

    /// <summary>By how many decibels the music and the motors step back now; the largest wish counts.</summary>
    public (float Music, float Loops) Ducking
    {
        get
        {
            float music = 0, loops = 0;
            foreach (var (sound, _) in playing)
            {
                music = Math.Min(music, sound.Group.Music);
                loops = Math.Min(loops, sound.Group.Loops);
            }
            return (music, loops);
        }
    }

    public bool IsPlaying(string name) => playing.Exists(p => p.Sound.Name == name && p.Voice.Playing);

    public bool IsWaiting(string name) => waiting?.Sound.Name == name;

    /// <summary>Asks for a sound, and says whether it is heard, now or soon.</summary>
    public bool Ask(in Cue cue)
    {
        var sound = cue.Sound;
        if (started.TryGetValue((sound.Name, cue.Others), out double last) && now - last < sound.Again) return false;
        End(p => p.Name == sound.Opposite);
        bool late = playing.Exists(p => p.Sound.Order < sound.Order);
        if (late && sound.Behind is null)
        {
            if (!MustWait(sound) || waiting?.Sound.Order < sound.Order) return false;
            waiting = cue;
            waitingUntil = now + Patience;
            return true;
        }
        End(p => p.Order > sound.Order || sound.Ends.Contains(p.Group.Name));
        if (playing.Count(p => p.Sound.Group == sound.Group) >= sound.Group.Together)
        {
            int oldest = playing.FindIndex(p => p.Sound.Group == sound.Group && !(p.Sound.Order < sound.Order));
            if (oldest >= 0)
            {
                playing[oldest].Voice.Stop();
                playing.RemoveAt(oldest);
            }
        }
        if (start(cue, late ? sound.Behind!.Value : 1) is not { } voice) return false;
        playing.Add((sound, voice));
        started[(sound.Name, cue.Others)] = now;
        return true;
    }

    public void Step(float dt)
    {
        now += dt;
        playing.RemoveAll(static p => !p.Voice.Playing);
        if (waiting is not { } cue) return;
        bool free = !MustWait(cue.Sound);
        if (free || now > waitingUntil) waiting = null;
        if (free) Ask(cue);
    }

    /// <summary>Ends a sound, or all.</summary>
    public void End(string? name = null)
    {
        if (name is null || name == waiting?.Sound.Name) waiting = null;
        End(p => name is null || name == p.Name);
    }

    /// <summary>Whether a sound has to wait for more important ones of other groups. Those of its own group leave it out.</summary>
    bool MustWait(Sound sound) => playing.Exists(p => p.Sound.Order < sound.Order && p.Sound.Group != sound.Group);

    void End(Predicate<Sound> which) => playing.RemoveAll(p =>
    {
        bool ends = which(p.Sound);
        if (ends) p.Voice.Stop();
        return ends;
    });
}
