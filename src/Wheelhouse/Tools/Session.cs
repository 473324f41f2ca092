using Engine;
using Engine.Desktop;

namespace Wheelhouse.Tools;

/// <summary>The program, started to be used by a tool.</summary>
static class Session
{
    /// <summary>Without drawing: nothing but the application.</summary>
    public static bool Silent(Options options, Func<Headless, bool> job)
    {
        var clock = new SteppedClock();
        var application = Program.Start(options, new() { Fonts = Program.Fonts, Clock = clock });
        try { return job(new Headless(application.Scene, clock)); }
        finally { application.Scene.Close(); }
    }

    /// <summary>With a window, which only shows itself when somebody wants to watch. The job gets a way to take pictures.</summary>
    public static bool Drawn(Options options, Func<Headless, Func<Bitmap>, bool> job)
    {
        bool done = false;
        int code = DesktopWindow.Run(new("Wheelhouse", options.Width, options.Height, Offscreen: !options.Window), window =>
        {
            var clock = new SteppedClock();
            var application = Program.Start(options, new() { Fonts = Program.Fonts, Clock = clock });
            application.Scene.Resize(options.Width, options.Height);
            var puppet = new Puppet(application.Scene, options.Window);
            // The window needs the first thread for itself.
            new Thread(() =>
            {
                application.Enter();
                try { done = job(new Headless(application.Scene, clock, puppet.StepScene), puppet.Shot); }
                catch (Exception error) { Console.Error.WriteLine(error); }
                finally { puppet.End(); }
                window.Close();
            }).Start();
            return puppet;
        });
        return code == 0 && done;
    }
}
