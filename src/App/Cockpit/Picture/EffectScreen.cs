using System.Numerics;
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Cockpit;

/// <summary>The cockpit picture's feedback: it kicks with a shot, and is knocked aside and flashes where the robot is hit.</summary>
public sealed class EffectScreen : SceneSingleton<EffectScreen>
{
    /// <summary>Seconds from one kick to the next, at least.</summary>
    const float KickPause = 0.2f;

    const float KickRate = 15, KnockRate = 5, FlashRate = 10, HitNoise = 0.5f;

    /// <summary>How far a hit moves the picture, and where a shot does, in parts of its size.</summary>
    const float KnockReach = 0.025f;
    static readonly Vector2 mFireOffset = new(0, -0.008f);

    [At(".")] readonly Image mImage = null!;
    [At(".")] readonly ScreenLooks mLooks = null!;
    [At(".")] readonly LivePicture mPicture = null!;
    [At("hited_t")] readonly CanvasGroup mHitedImage_t = null!;
    [At("hited_b")] readonly CanvasGroup mHitedImage_b = null!;
    [At("hited_l")] readonly CanvasGroup mHitedImage_l = null!;
    [At("hited_r")] readonly CanvasGroup mHitedImage_r = null!;
    float mClock, mFireTime = 1, mKnockTime = 1;
    Vector2 mKnockOffset;

    /// <summary>While this is set no effect changes the picture's state.</summary>
    public bool IsEffectLock { get; set; }

    /// <summary>Whether there is a robot to see through. Say false when it is lost: only the normal look shows that it is gone.</summary>
    public bool IsConnect
    {
        get => mPicture.IsConnect;
        set
        {
            if (!value) SetStateNormal();
        }
    }

    /// <summary>Whether the picture is jammed.</summary>
    public bool IsInterferance { get => mLooks.IsInterferance; set => mLooks.IsInterferance = value; }

    public void SetStateNormal() => SetState(ScreenLooks.State.normal);
    public void SetStateDead() => SetState(ScreenLooks.State.dead);
    public void SetStateWait() => SetState(ScreenLooks.State.wait);

    public void SetFPVSize(bool fullDisplay) => Node.Get<VideoArea>()!.SetFPVSize(fullDisplay);

    /// <summary>Puts the bars where that form of the picture needs them. They also follow the picture by themselves.</summary>
    public void UpdateMaskImage(bool fullDisplay) =>
        Node.Parent!.GetAll<Letterbox>().First().Surround(Common.GetFPVSize(fullDisplay, Node.Parent.Size));

    public void Fire()
    {
        if (mClock > 0) return;
        mClock = KickPause;
        mFireTime = 0;
        HandheldVibrate.CreateVibrateLevel1();
    }

    /// <summary>Throws the picture aside for a moment.</summary>
    /// <param name="direction">To the right and up, in parts of its size; a flat picture has no use for the depth.</param>
    public void Knock(Vector3 direction)
    {
        mKnockTime = 0;
        mKnockOffset = new(direction.X, direction.Y);
    }

    /// <param name="armor">1 is behind, 2 in front, 3 and 5 left, 4 and 6 right.</param>
    public void Hieted(int armor)
    {
        Debuger.LogWarning($"-------------->Hieted {armor}");
        mKnockTime = 0;
        mLooks.Noise = HitNoise;
        switch (armor)
        {
            case 1: Flash(mHitedImage_b, Vector2.UnitY, "hit_back"); break;
            case 2: Flash(mHitedImage_t, -Vector2.UnitY, "hit_front"); break;
            case 3 or 5: Flash(mHitedImage_l, Vector2.UnitX, "hit_left"); break;
            case 4 or 6: Flash(mHitedImage_r, -Vector2.UnitX, "hit_right"); break;
        }
    }

    protected override void OnUpdate(float seconds)
    {
        mClock -= seconds;
        mFireTime = Math.Min(1, mFireTime + KickRate * seconds);
        mKnockTime = Math.Min(1, mKnockTime + KnockRate * seconds);
        var shift = mKnockOffset * Swing(mKnockTime) + mFireOffset * Swing(mFireTime);
        mImage.Shift = mLooks.Current == ScreenLooks.State.normal ? shift : default;
        foreach (var flash in (ReadOnlySpan<CanvasGroup>)[mHitedImage_t, mHitedImage_b, mHitedImage_l, mHitedImage_r])
            flash.Alpha = flash.Alpha.Towards(0, FlashRate * seconds);
    }

    /// <summary>Quickly out to 1 and gently back to 0, while the time runs from 0 to 1.</summary>
    static float Swing(float time) => 6.75f * time * (1 - time) * (1 - time);

    void Flash(CanvasGroup side, Vector2 away, string sound)
    {
        side.Alpha = 1;
        Knock(new(away * KnockReach, 0));
        Scene.PlaySound(sound);
    }

    void SetState(ScreenLooks.State state)
    {
        if (!IsEffectLock) mLooks.SetState(state);
    }
}
