using Engine;
using Wheelhouse.Frame;
using Wheelhouse.Workbench;

namespace App.Tests.Frame;

/// <summary>A test with one application, started bare, and short names for its parts.</summary>
public abstract class FrameTest : IDisposable
{
    /// <summary>The buttons of a prompt.</summary>
    protected const string Confirm = Steps.Confirm, Cancel = Steps.Cancel;

    /// <summary>Makes further applications.</summary>
    protected Testbed Testbed { get; } = new();

    protected TestApp App { get; }

    protected string Folder => App.Folder;
    protected List<string> Log => App.Log;
    protected List<Exception> Errors => App.Errors;
    protected Headless Headless => App.Headless;
    protected Scene Scene => App.Scene;
    protected TestWindow Window => App.Window;

    protected FrameTest() => App = Testbed.Add().Start(Wired.Bare);

    public virtual void Dispose() => Testbed.Dispose();

    /// <summary>Starts the application anew on the same folder. No frame has run yet.</summary>
    protected void Start(Wired wired = Wired.Bare) => App.Start(wired);

    /// <summary>Goes on until the menu stands alone, without a robot. Texts show their keys.</summary>
    protected void StartToMenu()
    {
        Start(Wired.Screens);
        Headless.Seconds(4);
        Scene.SetLanguage("en", static key => key);
        Log.Clear();
    }

    /// <inheritdoc cref="TestApp.ExpectErrors"/>
    protected void ExpectErrors(params string[] parts) => App.ExpectErrors(parts);

    protected string PathOf(string file) => Path.Combine(Folder, file);

    protected static string TextOf(string key) => Languages.GetTextByKey(key);

    protected static bool IsViewOpen(ModuleType view) => UIViewRoot.ViewIsExist(view);

    /// <summary>Gives an order before each frame, for so many seconds.</summary>
    protected void Each(float seconds, Action order)
    {
        for (int i = 0; i < seconds * 60; i++)
        {
            order();
            Headless.Run();
        }
    }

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
