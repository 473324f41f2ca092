using App.Tests.Frame;
using Engine;
using Wheelhouse;
using Wheelhouse.Bridge;

namespace App.Tests.Bridge;

/// <summary>An application with a scene and a device library, but nothing started yet.</summary>
public abstract class BridgeTest : FrameTest
{
    private protected RecordingLibrary Library { get; } = new();
    private protected Scene Scene { get; private set; } = null!;
    private protected Headless Headless { get; private set; } = null!;
    private protected Node Root => Scene.Root;
    private protected List<Exception> Errors { get; } = [];

    protected BridgeTest() => Begin();

    /// <summary>Begins anew on the same folder.</summary>
    private protected void Begin()
    {
        Scene?.Close();
        Start();
        Scene = new(new() { Fonts = null!, Report = Errors.Add });   // nothing here shows a text
        Headless = new(Scene);
        ZylThreading.Initialize(Scene);
        Outside.Current.Device = Library;
    }

    /// <summary>Lets everything arrive that the library tells.</summary>
    private protected void Arrive()
    {
        Library.Settle();
        Headless.Run();
    }

    public override void Dispose()
    {
        Scene.Close();
        Library.Dispose();
        Assert.Empty(Errors);
        base.Dispose();
    }
}
