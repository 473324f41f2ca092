/*
 * Opens the settings during a match, uses the controls that can be reached on each tab, and checks
 * that none of the unfair orders went to the robot and that the match still runs. Controls finds
 * what is usable now, the loop takes the next one not yet used, and CloseWhatOpened clears the way
 * back to the tabs.
 */
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using Wheelhouse.Settings;
using static Wheelhouse.Bridge.ZylKeys;

namespace App.Tests.Battle.Screens;

/// <summary>The settings over a running match.</summary>
public sealed class MatchSettingsTests : ScreenTest
{
    /// <summary>Orders by which a player would gain something that the others don't have, or end its game.</summary>
    static readonly ZylKeys[] unfair =
    [
        ZylVyrmekSystemGameConfigList, ZylVyrmekSystemRevive, ZylVyrmekSystemGameStart, ZylVyrmekSystemGameEnd, ZylVyrmekSystemKill,
        ZylVyrmekSystemChassisSpeedLevel, ZylVyrmekSystemBarrelCoolDown, ZylVyrmekSystemResetBarrelOverheat,
    ];

    /// <summary>
    /// Worked out anew at each use, because a control may show, hide or rebuild others.
    /// </summary>
    IEnumerable<Component> Controls => Use.Find("ViewSetting/RightBar").GetAll<Component>(hidden: false)
        .Where(part => part is IFocus { Usable: true } && Use.Scene.Focus.IsReachable(part.Node));

    [Fact]
    public void No_control_of_the_settings_touches_the_match()
    {
        ToCockpit();
        // Looking empties the record, so orders from the start of the match don't count below.
        Array.ForEach(unfair, key => P[0].Told(key));
        P[0].In(() => CommonEvents.OpenView(ModuleType.MT_Setting));
        // Kept by path and across tabs, so a rebuilt control isn't used again and the loop comes
        // to an end.
        HashSet<string> used = [];
        foreach (var tab in Enum.GetValues<ESettingViewType>())
        {
            Use.Find("ViewSetting/Tabs").Get<TapToggle>()!.Index = (int)tab;
            Seconds(0.5f);
            while (Controls.FirstOrDefault(control => !used.Contains(control.Node.Path)) is { } next)
            {
                used.Add(next.Node.Path);
                Use.Scene.Focus.Set((IFocus)next);
                Use.Tap(next is Slider ? Key.Right : Key.Return);
                Seconds(0.5f);
                CloseWhatOpened();
            }
        }
        // Without the lower bound the test would pass even if it had found no controls.
        Assert.InRange(used.Count, 50, 200);
        Assert.All(unfair, key => Assert.Empty(P[0].Told(key)));
        Assert.True(P[0].Plays);
    }

    /// <summary>Some dialogs go with Escape alone, and some pages not even then.</summary>
    void CloseWhatOpened()
    {
        for (int i = 0; i < 2 && !Use.Scene.Focus.IsReachable(Use.Find("ViewSetting/Tabs")); i++)
        {
            Use.Tap(Key.Escape);
            Seconds(0.5f);
        }
        var views = Use.Find("ViewSetting").Parent!.Children;
        // Later siblings lie above the settings. The array is made before any view is destroyed,
        // as that changes the children.
        var above = views.SkipWhile(view => view.Name != "ViewSetting").Skip(1).Where(view => view.Name != "ViewToast").ToArray();
        P[0].In(() => Array.ForEach(above, view => view.DestroyNow()));
        Seconds(0.1f);
    }
}
