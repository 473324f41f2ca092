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

    /// <summary>With a window, which shows itself only when somebody wants to watch.</summary>
    public static bool Drawn(Options options, Func<Puppet, bool> job)
    {
        bool done = false;
        int code = DesktopWindow.Run(new("Wheelhouse", options.Width, options.Height, Offscreen: !options.Window), window =>
        {
            var puppet = new Puppet(clock => Program.Start(options, new() { Fonts = Program.Fonts, Clock = clock }), options.Window);
            // The window needs the first thread for itself; where that one fails, this one must not keep the process alive.
            new Thread(() =>
            {
                try { done = job(puppet); }
                catch (Exception error) { Console.Error.WriteLine(error); }
                finally { puppet.End(); }
                window.Close();
            })
            { IsBackground = true }.Start();
            return puppet;
        });
        return code == 0 && done;
    }
}
