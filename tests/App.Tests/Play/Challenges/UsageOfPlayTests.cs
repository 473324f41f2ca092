/*
 * Does in the cockpit what a user would do and checks that the usage figures turn up in the log.
 * The steps run in one session and in the order of the table, since a stay can only be reported
 * once its function has been entered: the shooting is started in one step and left for the menu in
 * the next.
 */
using Engine;
using Wheelhouse.Frame;

namespace App.Tests.Play;

public sealed class UsageOfPlayTests : ChallengeTest
{
    [Fact]
    public void What_the_user_does_in_the_cockpit_reaches_the_usage_figures()
    {
        const string Used = "Analytic Event : [qx_app_main_function_usage]\t\ttype";
        const string Stayed = "EventEnd : [qx_app_function_stay_duration]\t";
        (Action Does, string[] Figures)[] steps =
        [
            (() => Tap(Key.C), [$"{Used}[common_take_photo]"]),
            (() => Press(Key.V, Key.V), [$"{Used}[common_record_video]"]),
            (() => Press(Key.M, Key.M), [$"{Used}[single_switch_audio]", $"{Stayed}[label:single_audio_open]"]),
            (() => Press(Key.F, Key.Escape), [$"{Used}[single_auto_follow]"]),
            (StartShooting, [$"{Used}[single_challenge_view]", $"{Used}[single_challenge_shoot]"]),
            (() => EventMachine.SendEvent(CommonEventID.Event_Logic_EnterMenu), [$"{Stayed}[label:single_challenge_shoot]"]),
            (() => EventMachine.SendEvent(CommonEventID.Event_Logic_EnterModule, ModuleType.MT_MediaLibrary), ["type[medialibrary]"]),
        ];
        UserSettings.ProductImprove.Value = true;
        foreach (var (does, figures) in steps)
        {
            does();
            Headless.Seconds(3);
            // Single fails on a missing figure and also on one that was logged twice.
            Assert.All(figures, figure => Assert.Single(Log, line => line.Contains(figure)));
        }
    }

    /// <summary>
    /// Adds half a second after each tap, so that a switch has taken effect before the same key is
    /// pressed again.
    /// </summary>
    void Press(params Key[] keys)
    {
        foreach (var key in keys)
        {
            Tap(key);
            Headless.Seconds(0.5f);
        }
    }
}
