using Engine;
using Wheelhouse.Battle;

namespace App.Tests;

/// <summary>The applications of one test. They share a clock: a frame of any of them is a frame of all that run.</summary>
public sealed class Testbed : IDisposable
{
    readonly List<TestApp> apps = [];

    public SteppedClock Clock { get; } = new();

    /// <summary>Where their battle rooms meet; each application is a machine on it.</summary>
    public MemoryNetwork Network => field ??= new(Clock);

    /// <summary>One more application with an empty folder of its own, not started yet.</summary>
    public TestApp Add()
    {
        apps.Add(new(this, seed: apps.Count + 1));
        return apps[^1];
    }

    /// <summary>Ends all applications, and fails for what went wrong in them unexpectedly.</summary>
    public void Dispose()
    {
        foreach (var app in apps) app.Stop();
        foreach (var app in apps) Directory.Delete(app.Folder, recursive: true);
        string[] faults = [.. apps.SelectMany((app, i) => app.Faults.Select(fault => apps.Count > 1 ? $"App {i}: {fault}" : fault))];
        Assert.True(faults.Length == 0, string.Join('\n', faults));
    }

    /// <summary>No time passes while any of them waits for an answer from another thread.</summary>
    internal void Step()
    {
        foreach (var app in apps) app.Running?.Scene.WaitForWork();
        Clock.Advance(Headless.FrameTime);
        foreach (var app in apps)
            if (app.Running is { } running) Headless.Step(running.Scene);
    }
}
