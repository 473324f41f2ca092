using Engine;

namespace Wheelhouse.Frame;

/// <summary>Everything that the program lets people hear. Whoever knows that something happened plays its sound by name.</summary>
public sealed class Sounds : IDisposable
{
    /// <summary>What a slider plays from its left end to its right, in semitones.</summary>
    static readonly float[] scale = [-5, -3, 0, 2, 4, 7];

    readonly Func<string, SoundClip?> load;
    readonly Random random;
    readonly Action<Exception> report;
    readonly Dictionary<string, SoundClip?> clips = [];
    readonly List<Cue> asked = [];
    readonly SoundPriorities priorities;
    ISoundDevice? device;
    IDisposable? output;

    /// <summary>
    /// Plays the files that the build made beside the program. It has its own random numbers, so sounds never change a run.
    /// </summary>
    public Sounds() : this(Load, new Random(Application.Current.Scene.Random.Next()), ReportIn(Application.Current)) { }

    public Sounds(Func<string, SoundClip?> load, Random random, Action<Exception> report)
    {
        (this.load, this.random, this.report) = (load, random, report);
        Mixer = new(report);
        priorities = new(Start);
        Music = new(this);
        Motors = new(this);
        Others = new(this);
        Warnings = new(this);
    }

    public Mixer Mixer { get; }
    public SoundLevels Levels { get; } = new();
    public Music Music { get; }
    public Motors Motors { get; }
    public OtherRobots Others { get; }
    public Warnings Warnings { get; }

    /// <summary>Whether the own robot is out of the battle.</summary>
    public bool KnockedOut { get; set; }

    /// <summary>Whether the game waits. What sounds when it begins to wait ends.</summary>
    public bool Paused
    {
        get;
        set
        {
            if (value && !field) priorities.End();
            field = value;
        }
    }

    /// <summary>Whether another window is in front.</summary>
    public bool InBackground { get; set; }

    /// <summary>Whether a film with sound is being recorded, in which nobody wants to hear buttons.</summary>
    public bool Recording { get; set; }

    /// <summary>Lets people hear it all. Until then, and without a device, time passes for the sounds as well.</summary>
    public void Open(ISoundDevice device)
    {
        this.device = device;
        output = device.Play(Mixer.Rate, 2, (block, _) => Mixer.Fill(block));
    }

    public void Dispose() => output?.Dispose();

    public void Play(string name, float volume = 1, float pan = 0, float semitones = 0) =>
        Play(name, volume, pan, semitones, others: false);

    /// <summary>Plays the sound of what another robot does, such as a shot.</summary>
    public void Play(string name, Place place)
    {
        if (place.Volume > 0) Play(name, place.Volume / 2, place.Pan, semitones: 0, others: true);
    }

    void Play(string name, float volume, float pan, float semitones, bool others)
    {
        if (!SoundBook.Own.Sounds.TryGetValue(name, out var sound)) report(new ArgumentException($"There is no sound \"{name}\""));
        if (sound is null || IsUnwanted(sound)) return;
        var cue = new Cue(sound, volume, sound.Pan + pan, semitones, others);
        // What isn't heard itself leaves no other sound out
        if (sound.Unless.Length > 0 || priorities.Ask(cue)) asked.Add(cue);
    }

    /// <summary>Plays the sound of a slider that has moved to this part of its way.</summary>
    public void PlaySlider(float part) =>
        Play("slider_tick", semitones: scale[Math.Clamp((int)(part * scale.Length), 0, scale.Length - 1)]);

    public void Stop(string name) => priorities.End(name);

    public bool IsPlaying(string name) => priorities.IsPlaying(name);

    /// <summary>Whether a sound was asked for and waits for the end of the frame or of a more important sound.</summary>
    public bool IsWaiting(string name) => asked.Exists(cue => cue.Sound.Name == name) || priorities.IsWaiting(name);

    public void Step(float dt)
    {
        foreach (var cue in asked) if (cue.Sound.Unless.Length > 0 && !IsLeftOut(cue.Sound)) priorities.Ask(cue);
        asked.Clear();
        priorities.Step(dt);
        Warnings.Step(dt);
        var (music, loops) = priorities.Ducking;
        int quieter = Paused ? -8
            : KnockedOut ? -6
            : 0;
        Levels.Step(dt, (Math.Min(music, quieter), loops), silentMotors: Paused || KnockedOut || InBackground);
        Music.Away = InBackground;
        Music.Step(dt);
        Motors.Step(dt);
        Others.Step(dt);
        device?.Step();
        if (output is null) Mixer.Skip(dt);
    }

    /// <summary>Plays a sound that goes on until its voice is stopped.</summary>
    public Voice? PlayLoop(string name) => Find(name) is not { } clip ? null :
        Mixer.Play(new ClipVoice(clip) { Fader = Levels.EffectsFader, Loop = true });

    /// <summary>Plays the loop of a motor, from anywhere, so that two of them never march in step.</summary>
    internal ClipVoice? PlayMotor(string name) => Find(name) is not { } clip ? null :
        Mixer.Play(new ClipVoice(clip) { Fader = Levels.MotorsFader, Loop = true, Start = random.NextSingle() });

    internal ClipVoice? PlayMusic(string name) => Find(name) is not { } clip ? null :
        Mixer.Play(new ClipVoice(clip) { Fader = Levels.MusicFader, Loop = true, Faded = true });

    Voice? Start(Cue cue, float volume)
    {
        var sound = cue.Sound;
        if (Find(sound.Name) is not { } clip) return null;
        if (Music.Piece is { } piece && sound.Ends.Contains(SoundBook.Own.Tunes[piece].Group.Name)) Music.Play(null, 0.3f);
        if (sound.Ends.Length > 0) Warnings.EndMatch();
        float semitones = cue.Semitones + sound.Vary * (2 * random.NextSingle() - 1);
        return Mixer.Play(new ClipVoice(clip)
        {
            Fader = Levels.EffectsFader,
            Volume = volume * cue.Volume * Decibels.ToFactor(-sound.Soften * random.NextSingle()),
            Pan = cue.Pan,
            Speed = Speed(semitones),
        });
    }

    internal static float Speed(float semitones) => MathF.Pow(2, semitones / 12);

    bool IsUnwanted(Sound sound) =>
        InBackground && sound.Name is not ("link_lost" or "error" or "toast") ||
        Recording && (sound.Group.Name == "interface" || sound.Name == "page_in");

    bool IsLeftOut(Sound sound)
    {
        foreach (var cue in asked)
            if (cue.Sound != sound && (sound.Unless.Contains(cue.Sound.Name) || sound.Unless.Contains("any"))) return true;
        return false;
    }

    SoundClip? Find(string name)
    {
        if (clips.TryGetValue(name, out var clip)) return clip;
        try
        {
            clip = load(name);
        }
        catch (Exception e) when (e is IOException or InvalidDataException)
        {
            report(e);
        }
        clips[name] = clip;   // also a missing one, so that it is reported once
        return clip;
    }

    /// <summary>Faults occur on the device's thread, too, which belongs to no application until it has entered one.</summary>
    static Action<Exception> ReportIn(Application application) => error =>
    {
        application.Enter();
        application.Scene.Report(error);
    };

    static SoundClip? Load(string name)
    {
        string folder = Path.Combine(AppContext.BaseDirectory, "Sounds");
        return Directory.Exists(folder) ? SoundClip.Read(Path.Combine(folder, name + ".wav")) : null;
    }
}
