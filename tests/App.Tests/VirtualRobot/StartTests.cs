/*
 * Starts the whole program through Wired.Whole and expects the connection controller to report a
 * connected device after one headless second.
 */
using App.Tests.Frame;
using Wheelhouse.Bridge;

namespace App.Tests.Virtual;

public sealed class StartTests : FrameTest
{
    [Fact]
    public void Whoever_starts_the_program_has_a_robot_within_a_second()
    {
        Start(Wired.Whole);
        Headless.Seconds(1);
        Assert.True(ZylConnectionController.Instance.IsDeviceConnected);
    }
}
