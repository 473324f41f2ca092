using App.Tests.Frame;
using Engine;
using Wheelhouse;

namespace App.Tests.Bridge;

/// <summary>An application with a device library, but nothing started yet.</summary>
public abstract class BridgeTest : FrameTest
{
    private protected RecordingLibrary Library { get; } = new();
    private protected Node Root => Scene.Root;

    protected BridgeTest() => Outside.Current.Device = Library;

    /// <summary>Lets everything arrive that the library tells.</summary>
    private protected void Arrive()
    {
        Library.Settle();
        Headless.Run();
    }

    public override void Dispose()
    {
        base.Dispose();
        Library.Dispose();
    }
}
