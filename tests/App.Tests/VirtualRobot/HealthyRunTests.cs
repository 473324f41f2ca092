using App.Tests.Play;

namespace App.Tests.Virtual;

public sealed class HealthyRunTests : PlayTest
{
    [Fact]
    public void Starting_driving_and_quitting_logs_no_warning()
    {
        Assert.Equal((true, true), Try());
        App.Stop();
        Assert.Equal([], Log.Where(line => line.StartsWith("Warning")));
    }
}
