using System.Globalization;
using Engine;

namespace Wheelhouse.Cockpit;

/// <summary>The button of a skill. While the skill cools down it takes no presses and shows the seconds that are left.</summary>
public sealed class ButtonSkill : Component
{
    public enum SkillButtonType { Default, Clock, Switch }

    /// <summary>A little slower than the robot counts, so that the skill is ready when the button says so.</summary>
    const float Pace = 0.99f;

    [At(".")] readonly CanvasGroup group = null!;
    [At(".")] readonly States looks = null!;
    [At("Fill")] readonly Arc fill = null!;
    [At("Text")] readonly Text text = null!;
    FrameTask? countdown;
    float clock;
    int shownSeconds;

    /// <summary>A "Clock" forgets its countdown when it is hidden; the others wait until <see cref="Clock"/> is set anew.</summary>
    public SkillButtonType Type { get; set; }

    public int SkillID { get; set; }

    /// <summary>Seconds left. A countdown that runs keeps its full length.</summary>
    public float Clock
    {
        get => clock;
        set
        {
            clock = value;
            if (group is null) return;   // until its node is shown for the first time
            group.BlocksPointers = value == 0;
            if (countdown is { Done: false } && Running) return;
            if (IsWait) countdown = Run(SkillCDBack(value));
            else Rest();
        }
    }

    public bool IsWait => !group.BlocksPointers;

    protected override void OnDisable()
    {
        countdown?.Stop();
        if (Type == SkillButtonType.Clock) Rest();
    }

    IEnumerator<Wait> SkillCDBack(float length)
    {
        yield return Wait.Seconds(0.1f);
        for (; clock > 0; clock -= Pace * Scene.FrameSeconds)
        {
            Show(1 - clock / length, (int)clock + 1);
            yield return Wait.Frame;
        }
        Rest();
    }

    void Rest()
    {
        (clock, group.BlocksPointers) = (0, true);
        Show(1, 0);
    }

    void Show(float part, int seconds)
    {
        fill.Value = part;
        if (seconds == shownSeconds) return;
        shownSeconds = seconds;
        looks.Set("cooling", seconds > 0);
        text.Value = seconds > 0 ? string.Create(CultureInfo.InvariantCulture, $"{seconds}s") : "";
    }
}
