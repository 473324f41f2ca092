/*
 * Lets Roam wander through the program with a fixed seed and reads its report. Each test calls
 * Next until it returns false, and only then looks at the faults. One test expects a clean minute
 * that got around; the other plants a fault at the start to prove that it would be found.
 */
using Wheelhouse.Frame;
using Wheelhouse.Workbench;

namespace App.Tests.Workbench;

/// <summary>A minute of what ./bench soak does for ten hours.</summary>
public sealed class SoakTests : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("wheelhouse-");

    public void Dispose() => folder.Delete(recursive: true);

    [Fact]
    public void A_minute_of_roaming_finds_no_fault()
    {
        var roam = new Roam(seed: 1, seconds: 60, folder.FullName);
        while (roam.Next()) { }
        Assert.True(roam.Report.Faults.Count == 0, string.Join('\n', roam.Report.Faults));
        Assert.True(roam.Report is { Seconds: >= 60, Controls.Count: > 5 } && roam.Report.Views.Contains("ViewMenu"));
    }

    /// <summary>
    /// Each row plants one fault from the menu: a logged error, a lock that stays held, or a
    /// waiting screen that bars the way back. Single also demands that it is reported once and
    /// brings no others with it.
    /// </summary>
    [Theory]
    [InlineData("Error: planted"), InlineData("Event_RobotLockGun is held"), InlineData("No way leads to the menu")]
    public void A_planted_fault_is_found(string fault)
    {
        var roam = new Roam(seed: 1, seconds: 1, folder.FullName)
        {
            Started = use =>
            {
                use.ToMenu();
                if (fault.Contains("planted")) Debuger.LogError("planted");
                else if (fault.Contains("Lock")) new RobotLock(CommonEventID.Event_RobotLockGun).Held = true;
                else Waitting.ShowWaitting();
            },
        };
        while (roam.Next()) { }
        Assert.Contains(fault, Assert.Single(roam.Report.Faults));
    }
}
