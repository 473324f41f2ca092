namespace Engine;

/// <summary>A change over time. It dies with its owner.</summary>
public sealed class Tween
{
    readonly Action<float>? set;
    readonly float seconds;
    Ease ease = Eases.Out;
    Action? then;
    float delay, time;
    int loops = 1;
    bool backAndForth;

    internal Tween(ILive owner, float seconds, Action<float>? set) => (Owner, this.seconds, this.set) = (owner, seconds, set);

    internal ILive Owner { get; }
    public bool Done { get; private set; }
    public bool Paused { get; set; }

    public Tween With(Ease ease) { this.ease = ease; return this; }

    /// <summary>Has the tween wait before it begins.</summary>
    public Tween After(float seconds) { delay = seconds; return this; }

    /// <summary>Runs so many times, 0 for ever; back and forth counts each way.</summary>
    public Tween Loop(int times = 0, bool backAndForth = false)
    {
        loops = times;
        this.backAndForth = backAndForth;
        return this;
    }

    /// <summary>Runs once the tween has come to its end, not when it is stopped.</summary>
    public Tween Then(Action action) { then += action; return this; }

    public void Stop() => Done = true;

    /// <summary>Jumps to the end and runs what comes then.</summary>
    public void Finish()
    {
        if (Done) return;
        Done = true;
        if (Owner.Destroyed) return;
        set?.Invoke(ease(backAndForth && loops % 2 == 0 ? 0 : 1));
        then?.Invoke();
    }

    /// <param name="isHeld">Whether nothing that is seen moves now. Mere delays run on.</param>
    internal void Step(float step, bool isHeld)
    {
        if (Done || Paused || isHeld && set is not null) return;
        if (Owner.Destroyed) { Done = true; return; }
        time += step;
        float at = time - delay;
        if (at < 0) return;
        if (loops > 0 && at >= seconds * loops - Scene.Tolerance) { Finish(); return; }
        float turns = seconds > 0 ? at / seconds : 1;
        float part = turns - MathF.Floor(turns);
        set?.Invoke(ease(backAndForth && (int)turns % 2 == 1 ? 1 - part : part));
    }
}
