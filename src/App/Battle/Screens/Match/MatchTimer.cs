using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Battle;

/// <summary>The time that a match has left. Its last seconds are a plain number that swells with each.</summary>
public sealed class MatchTimer : Component
{
    [At(".")] readonly Animator animator = null!;
    [At("TimeText")] readonly Text text = null!;
    bool isCriticalTime;

    /// <summary>The seconds that are left when the clock begins to swell at each.</summary>
    public int Critical { get; set; }

    /// <summary>The piece of music that plays in the last seconds; null leaves the music as it is.</summary>
    public string? Music { get; set; }

    public void Show(int seconds)
    {
        bool wasCritical = isCriticalTime;
        isCriticalTime = seconds < Critical;
        text.Value = isCriticalTime ? MatchTexts.Number(seconds) : TimeTexts.Clock(seconds);
        animator.Play(isCriticalTime ? "Swell" : "Rest");
        var sounds = Application.Current.Part<Sounds>();
        sounds.Warnings.Seconds(seconds);
        if (isCriticalTime && !wasCritical && Music is not null) sounds.Music.Play(Music);
    }
}
