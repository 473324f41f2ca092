using System.Net.NetworkInformation;
using System.Runtime;
using Engine;
using Engine.Desktop;
using Engine.Fonts;
using Wheelhouse.Battle;
using Wheelhouse.Frame;
using Wheelhouse.Lab.Web;

namespace Wheelhouse;

/// <summary>Puts the parts together: the window with the application in it.</summary>
public static class Program
{
    /// <summary>Logged once a run; the start time is measured up to it.</summary>
    public const string FirstPictureLine = "The first picture is shown";

    static int Main(string[] arguments)
    {
        if (arguments is ["--make-sounds", var folder]) return SoundMaker.Run(folder);
        if (arguments.Contains("--help") || arguments.Contains("-h")) return Answer(Options.Help, 0);
        Options options;
        try { options = Options.Read(arguments); }
        catch (FormatException error) { return Answer(error.Message, 2); }
        try { return Run(options); }
        catch (Exception error) when ((error as TemplateException ?? error.GetBaseException()) is var cause
            && cause is ConfigurationException or TemplateException)
        {
            // A zero character, of which some damaged files are full, would end the message there
            string message = cause.Message.Replace('\0', '?');
            Console.Error.WriteLine($"Wheelhouse can't start. {message}");
            DesktopWindow.ShowMessage("Wheelhouse can't start", message);   // started from a desktop, nobody sees the console
            return 1;
        }
    }

    /// <summary>
    /// Says what became of the command line. On Windows the program has no console; elsewhere a file manager that opens a program's file
    /// shows none.
    /// </summary>
    static int Answer(string text, int code)
    {
        (code == 0 ? Console.Out : Console.Error).WriteLine(text);
        bool isUnseen = OperatingSystem.IsWindows() || code != 0 && Console.IsErrorRedirected;
        if (isUnseen) DesktopWindow.ShowMessage("Wheelhouse", text, isError: code != 0);
        return code;
    }

    static int Run(Options options)
    {
        CompileAhead(options.Data);
        var window = new DesktopWindow(new("Wheelhouse", options.Width, options.Height)
        {
            GrowsWithScreen = !options.HasSize,
            FirstPictureShown = static () => Debuger.Log(FirstPictureLine),
            IsOwnPage = page => PageSources.Guides(options.Data).Concat(Maintenance.HelpPages.Addresses(options.Data)).Contains(page),
        });
        // Opening the window takes as long as starting the application, so both go on side by side.
        var starting = Task.Factory.StartNew(() => Prepare(options, window), TaskCreationOptions.LongRunning);
        Scene? shown = null;
        int code = window.Run(_ => shown = Show(starting.GetAwaiter().GetResult(), window));
        if (shown is null) starting.GetAwaiter().GetResult().Scene.Close();
        return code;
    }

    /// <summary>The runtime notes in a folder what a run compiles, and at the next one does that ahead on another core.</summary>
    public static void CompileAhead(string folder)
    {
        ProfileOptimization.SetProfileRoot(folder);
        ProfileOptimization.StartProfile("start.profile");
    }

    /// <summary>The application with everything that this machine has, after its first frame.</summary>
    static Application Prepare(Options options, DesktopWindow window)
    {
        var application = Start(options, new()
        {
            Fonts = Fonts,
            Window = window,
            Browser = OperatingSystem.IsWindows() ? null : new Chromium(),
            Random = new((int)TimeProvider.System.GetTimestamp()),
        });
        var outside = Outside.Current;
        outside.IsOnline = NetworkInterface.GetIsNetworkAvailable;
        outside.OpensPorts = true;
        outside.Rooms = new UdpNetwork();
        outside.WiFi = new NmcliWiFi();
        outside.OpenedFile = options.File;
        if (!options.HasData) outside.Secrets = new DesktopSecrets(new SecretTool(), Path.Combine(options.Data, "Secrets"));
        application.Scene.Resize(options.Width, options.Height);
        application.Scene.Step();
        return application;
    }

    static Scene Show(Application application, DesktopWindow window)
    {
        application.Enter();
        application.Part<Sounds>().Open(new SoundDevice(Console.Error.WriteLine));
        application.Scene.Vibrate = window.Vibrate;
        return application.Scene;
    }

    public static FontFolder Fonts => new(Console.Error.WriteLine);

    /// <summary>The program with the services that answer on this machine.</summary>
    public static Application Start(Options options, Platform platform) =>
        new Wiring(options.Data) { Language = options.Language }.Start(platform);
}
