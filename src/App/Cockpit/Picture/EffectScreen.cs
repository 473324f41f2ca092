using System.Numerics;
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Cockpit;

/// <summary>Lets the cockpit's picture be felt: it kicks with a shot, and is knocked aside and flashes where the robot is hit.</summary>
public sealed class EffectScreen : SceneSingleton<EffectScreen>
{
    /// <summary>Seconds from one kick to the next, at least.</summary>
    const float KickPause = 0.2f;

    const float KickRate = 15, KnockRate = 5, FlashRate = 10, HitNoise = 0.5f;

    /// <summary>How far the picture moves, in parts of its size.</summary>
    const float Kick = 0.008f, Knock = 0.025f;

    [At(".")] readonly Image image = null!;
    [At(".")] readonly ScreenLooks looks = null!;
    [At("hited_t")] readonly CanvasGroup top = null!;
    [At("hited_b")] readonly CanvasGroup bottom = null!;
    [At("hited_l")] readonly CanvasGroup left = null!;
    [At("hited_r")] readonly CanvasGroup right = null!;
    float clock, fireTime = 1, knockTime = 1;
    Vector2 knock;

    /// <summary>While set the state stays as it is.</summary>
    public bool IsEffectLock { get; set; }

    public void SetStateNormal() => SetState(ScreenLooks.State.normal);
    public void SetStateDead() => SetState(ScreenLooks.State.dead);
    public void SetStateWait() => SetState(ScreenLooks.State.wait);

    public void Fire()
    {
        if (clock > 0) return;
        (clock, fireTime) = (KickPause, 0);
        HandheldVibrate.CreateVibrateLevel1();
    }

    /// <param name="armor">1 is behind, 2 in front, 3 and 5 left, 4 and 6 right.</param>
    public void Hieted(int armor)
    {
        Debuger.LogWarning($"-------------->Hieted {armor}");
        (knockTime, looks.Noise) = (0, HitNoise);
        switch (armor)
        {
            case 1: Flash(bottom, Vector2.UnitY, "hit_back"); break;
            case 2: Flash(top, -Vector2.UnitY, "hit_front"); break;
            case 3 or 5: Flash(left, Vector2.UnitX, "hit_left"); break;
            case 4 or 6: Flash(right, -Vector2.UnitX, "hit_right"); break;
        }
    }

    protected override void OnUpdate(float seconds)
    {
        clock -= seconds;
        fireTime = Math.Min(1, fireTime + KickRate * seconds);
        knockTime = Math.Min(1, knockTime + KnockRate * seconds);
        var shift = knock * Knock * Swing(knockTime) - Vector2.UnitY * Kick * Swing(fireTime);
        image.Shift = looks.Current == ScreenLooks.State.normal ? shift : default;
        foreach (var flash in (ReadOnlySpan<CanvasGroup>)[top, bottom, left, right])
            flash.Alpha = flash.Alpha.Towards(0, FlashRate * seconds);
    }

    /// <summary>Quickly out to 1 and gently back to 0, while the time runs from 0 to 1.</summary>
    static float Swing(float time) => 6.75f * time * (1 - time) * (1 - time);

    void Flash(CanvasGroup side, Vector2 away, string sound)
    {
        (side.Alpha, knock) = (1, away);
        Scene.PlaySound(sound);
    }

    void SetState(ScreenLooks.State state)
    {
        if (!IsEffectLock) looks.SetState(state);
    }
}
