using Engine;
using Wheelhouse;
using Wheelhouse.Frame;

namespace App.Tests.Frame;

/// <summary>An application of its own for each test, with an empty folder and its log at hand.</summary>
public abstract class FrameTest : IDisposable
{
    protected string Folder { get; } = Directory.CreateTempSubdirectory("wheelhouse-").FullName;

    /// <summary>What was logged since the last start, each line after its level.</summary>
    protected List<string> Log { get; } = [];

    protected FrameTest() => Start();

    public virtual void Dispose() => Directory.Delete(Folder, recursive: true);

    /// <summary>Starts the application anew on the same folder.</summary>
    protected void Start()
    {
        Log.Clear();
        _ = new Application(Folder, TimeProvider.System, new Random(1));
        Debuger.It.Written += (type, message) => Log.Add($"{type}: {message}");
    }

    protected string PathOf(string file) => Path.Combine(Folder, file);

    /// <summary>Someone who is called back and writes it down, until destroyed.</summary>
    protected sealed class Callee(List<string> calls, string name, Action? then = null) : ILive
    {
        public bool Destroyed { get; set; }

        public void Ring()
        {
            calls.Add(name);
            then?.Invoke();
        }

        public void OnEvent(object?[] args) => Ring();

        public void OnValue(object? value)
        {
            calls.Add($"{name}={value}");
            then?.Invoke();
        }
    }
}
