/*
 * Tests the test harness itself. One test runs two whole applications side by side and checks that
 * they share time but neither data nor robot. The other makes one mistake after another in a bare
 * application and looks at whether disposing the testbed fails, and with which words.
 */
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using Xunit.Sdk;

namespace App.Tests;

/// <summary>If the harness overlooked a mistake, every other test would.</summary>
public sealed class TestbedTests
{
    [Fact]
    public void Whole_applications_run_on_one_clock_and_each_keeps_its_own_data_over_a_restart()
    {
        using var testbed = new Testbed();
        TestApp one = testbed.Add().Start(), other = testbed.Add().Start();
        var began = testbed.Clock.GetUtcNow();
        one.Headless.Seconds(4);
        // Static classes follow the application used last, here the first one, so the number and
        // the lost robot are its own and the other must not see them.
        ZylPlayerPrefs.SetInt("mine", 1);
        one.Robot.Drop();
        other.Headless.Seconds(4);
        Assert.Equal((8, 8), (one.Scene.Time, Math.Round((other.Scene.Now - began).TotalSeconds)));
        Assert.Equal((0, true), (ZylPlayerPrefs.GetInt("mine"), ZylConnectionController.Instance.IsDeviceConnected));
        one.Enter();
        Assert.False(ZylConnectionController.Instance.IsDeviceConnected);

        // The restart keeps the folder and so the number. The other application has by now lived
        // through 4 + 4 + 4 seconds.
        one.Start().Headless.Seconds(4);
        Assert.Equal((1, true, 12), (ZylPlayerPrefs.GetInt("mine"), UIViewRoot.ViewIsExist(ModuleType.MT_Menu), other.Scene.Time));
    }

    [Fact]
    public void A_mistake_fails_the_test_unless_it_was_expected()
    {
        (Action<TestApp> Act, string? Failure)[] cases =
        [
            (_ => Debuger.LogWarning("odd"), null),
            (_ => Debuger.LogError("broken"), "Unexpected in the log: Error: broken"),
            (_ => Debuger.LogException(new IOException("broken")), "Unexpected in the log: Exception"),
            (_ => Languages.GetTextByKey("no_such_text"), "no-such-text"),
            (app => app.Scene.Platform.Report(new IOException("broken")), "Exception: System.IO.IOException: broken"),
            (app => app.ExpectErrors("broken"), "Expected, but not logged: broken"),
            (app => { Debuger.LogError("broken"); app.ExpectErrors("broke"); }, null),
            (app => { Debuger.LogError("broken"); app.Start(Wired.Bare); }, "broken"),
        ];
        foreach (var (act, failure) in cases)
        {
            // There is no using here, because Dispose is what throws. In the last case the error
            // must outlive a restart, although Start clears Log.
            var testbed = new Testbed();
            act(testbed.Add().Start(Wired.Bare));
            if (failure is null) testbed.Dispose();
            else Assert.Contains(failure, Assert.Throws<TrueException>(testbed.Dispose).Message);
        }
    }
}
