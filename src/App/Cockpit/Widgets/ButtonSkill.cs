using System.Globalization;
using Engine;

namespace Wheelhouse.Cockpit;

/// <summary>The button of a skill. While the skill cools down it takes no presses and shows the seconds that are left.</summary>
public sealed class ButtonSkill : Component
{
    public enum SkillButtonType { Default, Clock, Switch }

    /// <summary>
    /// How fast the countdown runs: a little slower than the robot counts, so that the skill is ready when the button says so.
    /// </summary>
    const float Pace = 0.99f;

    [At(".")] readonly CanvasGroup mGroup = null!;
    [At(".")] readonly States mLooks = null!;
    [At("Fill")] readonly Arc mFill = null!;
    [At("Text")] readonly Text mText = null!;
    FrameTask? mCountdown;

    /// <summary>Seconds that are left, and that the whole countdown takes.</summary>
    float mClock, mCD;
    int mShownSeconds;

    /// <summary>A "Clock" forgets its countdown when it is hidden; the others wait until <see cref="Clock"/> is set anew.</summary>
    public SkillButtonType Type { get; set; }

    public int SkillID { get; set; }

    /// <summary>The skill's key, for a screen to note. Like <see cref="SkillID"/>, the button itself doesn't read it.</summary>
    public int mKey { get; set; }

    /// <summary>Seconds left. A countdown that runs keeps its full length.</summary>
    public float Clock
    {
        get => mClock;
        set
        {
            mClock = value;
            if (mGroup is null) return;   // until its node is shown for the first time
            IsWait = value != 0;
            if (mCountdown is { Done: false } && Running) return;
            mCD = value;
            if (IsWait) mCountdown = Run(SkillCDBack());
            else Rest();
        }
    }

    /// <summary>Whether the button ignores presses.</summary>
    public bool IsWait { get => !mGroup.BlocksPointers; set => mGroup.BlocksPointers = !value; }

    protected override void OnDisable()
    {
        mCountdown?.Stop();
        if (Type == SkillButtonType.Clock) Rest();
    }

    IEnumerator<Wait> SkillCDBack()
    {
        yield return Wait.Seconds(0.1f);
        for (; mClock > 0; mClock -= Pace * Scene.FrameSeconds)
        {
            Show(1 - mClock / mCD, (int)mClock + 1);
            yield return Wait.Frame;
        }
        Rest();
    }

    void Rest()
    {
        mClock = 0;
        IsWait = false;
        Show(1, 0);
    }

    void Show(float part, int seconds)
    {
        mFill.Value = part;
        if (seconds == mShownSeconds) return;
        mShownSeconds = seconds;
        mLooks.Set("cooling", seconds > 0);
        mText.Value = seconds > 0 ? string.Create(CultureInfo.InvariantCulture, $"{seconds}s") : "";
    }
}
