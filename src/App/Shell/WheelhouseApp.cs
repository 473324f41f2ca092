using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Shell;

/// <summary>The one way to start the application, for the program, its tools and tests.</summary>
public static class WheelhouseApp
{
    /// <summary>Sets the first scene up; everything else starts in its first frame.</summary>
    /// <param name="platform">Fonts, window, clock and random numbers. The application brings its own templates and log.</param>
    /// <param name="folder">Everything that is written goes here.</param>
    public static Application Start(Platform platform, string folder)
    {
        var application = new Application(
            new Scene(platform with { Templates = LoadTemplates(), Report = platform.Report + Debuger.LogException }), folder);
        application.Scene.Open("Start");
        return application;
    }

    public static Templates LoadTemplates()
    {
        var templates = new Templates(typeof(WheelhouseApp).Assembly);
        templates.LoadFolder(Path.Combine(AppContext.BaseDirectory, "Resources"));
        return templates;
    }
}
