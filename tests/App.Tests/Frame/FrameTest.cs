using Engine;
using Engine.Fonts;
using Wheelhouse;
using Wheelhouse.Accounts;
using Wheelhouse.Frame;
using Wheelhouse.Shell;

namespace App.Tests.Frame;

/// <summary>An application of its own for each test, with an empty folder and its log at hand.</summary>
public abstract class FrameTest : IDisposable
{
    protected string Folder { get; } = Directory.CreateTempSubdirectory("wheelhouse-").FullName;

    /// <summary>What was logged since the last start, each line after its level.</summary>
    protected List<string> Log { get; } = [];

    /// <summary>What went wrong and was caught. The test fails unless it takes it out again.</summary>
    protected List<Exception> Errors { get; } = [];

    /// <summary>Uses the application as a person would.</summary>
    protected Headless Headless { get; private set; } = null!;

    protected Scene Scene => Headless.Scene;

    /// <summary>Whether the whole application starts for somebody who was signed in before, and so goes straight to the menu.</summary>
    protected virtual bool IsReturningUser => true;

    protected FrameTest() => Start();

    public virtual void Dispose()
    {
        Scene.Close();
        Directory.Delete(Folder, recursive: true);
        Assert.Empty(Errors);
    }

    /// <summary>Starts the application anew on the same folder, without its systems and screens.</summary>
    protected void Start() => Start(platform => new Application(new Scene(platform), Folder));

    /// <summary>Starts it with all that belongs to it.</summary>
    protected void StartAll() => Start(platform => WheelhouseApp.Start(platform, Folder));

    /// <summary>Goes on until the menu stands alone. Texts show their keys.</summary>
    protected void StartToMenu()
    {
        StartAll();
        Headless.Seconds(4);
        Scene.SetLanguage("en", static key => key);
        Log.Clear();
    }

    protected void Start(Func<Platform, Application> start)
    {
        Headless?.Scene.Close();
        Log.Clear();
        var clock = new SteppedClock();
        var application = start(new() { Fonts = new FontFolder(static _ => { }), Clock = clock, Report = Errors.Add });
        Debuger.It.Written += (type, message) => Log.Add($"{type}: {message}");
        Headless = new(application.Scene, clock);
        if (IsReturningUser && Scene.Templates.Has("Start")) Outside.Current.Secrets.Write(AccountManager.UserTokenKey, "kept");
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
