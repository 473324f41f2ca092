/*
 * Checks that usage events are written to a file only while the user agrees, and in what form. Use
 * sends two events; Counted lets them be written, returns them as short text and deletes the file,
 * so each look covers only what came since the last one.
 */
using App.Tests.Frame;
using Newtonsoft.Json.Linq;
using Wheelhouse.Frame;
using static Wheelhouse.Frame.CommonEventID;

namespace App.Tests.Services;

public sealed class UsageTests : FrameTest
{
    string UsageFile => PathOf("data/usage.jsonl");

    /// <summary>What was counted since the last look: the events with their attributes.</summary>
    string[] Counted()
    {
        Headless.Run();
        if (!File.Exists(UsageFile)) return [];
        // Leaves out the events about version and device, which no test here causes. ReadLines is
        // lazy, so the lines must all be gathered before the file is deleted.
        string[] lines = [.. File.ReadLines(UsageFile).Select(JObject.Parse)
            .Where(line => $"{line["id"]}" is not ("qx_app_version" or "qx_app_version_startup" or "qx_app_device_type"))
            .Select(line => $"{line["id"]}{Text(line["attributes"]!)}")];
        File.Delete(UsageFile);   // as the user may at any time
        return lines;
    }

    /// <summary>
    /// Joins each attribute as " name=value" in the file's order, so an event without attributes is
    /// just its id.
    /// </summary>
    static string Text(JToken attributes) => string.Concat(((JObject)attributes).Properties().Select(one => $" {one.Name}={one.Value}"));

    static void Use()
    {
        EventMachine.SendEvent(Event_AnalyticEventWithDict, "photo", new Dictionary<string, string> { ["type"] = "small" });
        EventMachine.SendEvent(Event_AnalyticEventWithDict, "menu", null);
    }

    [Fact]
    public void Usage_is_counted_only_as_long_as_the_user_agrees()
    {
        StartToMenu();
        Use();
        Assert.Empty(Counted());
        UserSettings.ProductImprove.Value = true;
        Assert.Single(Counted());   // that the user agrees
        // The second round shows that counting goes on after the file was deleted.
        for (int i = 0; i < 2; i++)
        {
            Use();
            Assert.Equal(["photo type=small __RobotConnectedFlag__=0", "menu __RobotConnectedFlag__=0"], Counted());
        }

        EventMachine.SendEvent(Event_AnalyticEventBeginOrEnd, true, "drive");
        Headless.Seconds(1);
        // A second begin starts the measurement anew: 2.5 seconds are expected, not 3.5. Of the
        // two ends, only the first may count.
        EventMachine.SendEvent(Event_AnalyticEventBeginOrEnd, true, "drive");
        Headless.Seconds(2.5f);
        for (int i = 0; i < 2; i++) EventMachine.SendEvent(Event_AnalyticEventBeginOrEnd, false, "drive", null);
        Assert.Equal(["drive __duration__=2.5 __RobotConnectedFlag__=0"], Counted());

        UserSettings.ProductImprove.Value = false;
        Use();
        Assert.Empty(Counted());
    }
}
