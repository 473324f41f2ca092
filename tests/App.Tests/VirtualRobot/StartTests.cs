using App.Tests.Frame;
using Wheelhouse;
using Wheelhouse.Bridge;
using Wheelhouse.Virtual;

namespace App.Tests.Virtual;

public sealed class StartTests : FrameTest
{
    [Fact]
    public void Whoever_starts_the_program_has_a_robot_within_a_second()
    {
        StartAll();
        Outside.Current.Device = new VirtualDevice();
        Headless.Seconds(1);
        Assert.True(ZylConnectionController.Instance.IsDeviceConnected);
        Assert.DoesNotContain(Log, line => line.StartsWith("Error"));
    }
}
