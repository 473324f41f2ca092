using App.Tests.Play;

namespace App.Tests.Virtual;

public sealed class HealthyRunTests : PlayTest
{
    /// <summary>Everyday events that are logged as warnings only to stand out on the log page.</summary>
    static readonly string[] routine = ["ZylVyrmekSystemCurrentHP", "race----->", "设置小车状态:", "ZylVyrmekSystemGameRoleConfig:"];

    [Fact]
    public void Starting_driving_and_quitting_logs_no_warning()
    {
        Assert.Equal((true, true), Try());
        App.Stop();
        Assert.Equal([], Log.Where(line => line.StartsWith("Warning") && !routine.Any(line.Contains)));
    }
}
