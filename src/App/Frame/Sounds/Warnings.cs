namespace Wheelhouse.Frame;

/// <summary>Sounds of a battle that follow a value: whoever knows it says so each frame.</summary>
public sealed class Warnings(Sounds sounds)
{
    const float Hot = 0.8f, Calm = 0.7f, Low = 1 / 3f;

    /// <summary>How often low health is said, and after how many seconds again.</summary>
    const int Times = 3;
    const float Every = 4;

    bool hot;
    float health = 1, next;
    int times, seconds;
    bool told;

    /// <summary>Tells the heat of the blaster, from 0 to 1.</summary>
    public void Heat(float heat)
    {
        if (heat > Hot && !hot) sounds.Play("heat_warning");
        hot = heat > (hot ? Calm : Hot);
    }

    /// <summary>
    /// Tells the health that is left, from 0 to 1. In frames that don't say it, under a lock or after the end, nothing warns.
    /// </summary>
    public void Health(float left)
    {
        told = true;
        if (left == health) return;
        health = left;
        times = left is > 0 and <= Low ? Times : 0;
    }

    /// <summary>Tells the seconds that are left of a battle. Each of the last ten sounds, the last three higher.</summary>
    public void Seconds(int left)
    {
        if (left == seconds) return;
        seconds = left;
        if (left is > 0 and <= 10) sounds.Play("last_ten", semitones: left <= 3 ? 5 : 0);
    }

    /// <summary>Ends the warnings of low health, which nobody needs once the match is over.</summary>
    internal void EndMatch() => times = 0;

    internal void Step(float dt)
    {
        next -= dt;
        bool mayWarn = told && !sounds.Paused;
        told = false;
        if (times == 0 || next > 0 || !mayWarn) return;
        if (!sounds.IsPlaying("low_health")) sounds.Play("low_health");
        if (!sounds.IsPlaying("low_health")) return;   // a hit keeps it out for the moment
        times--;
        next = Every;
    }
}
