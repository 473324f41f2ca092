using System.Globalization;
using System.Net.NetworkInformation;
using Engine;
using Engine.Desktop;
using Engine.Fonts;
using Wheelhouse.Accounts;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using Wheelhouse.Services;
using Wheelhouse.Shell;
using Wheelhouse.Tools;
using Wheelhouse.Virtual;
using static Wheelhouse.Bridge.ZylKeyChainIndex;

namespace Wheelhouse;

/// <summary>Puts the parts together: the window with the application in it, or one of the tools that use the application.</summary>
static class Program
{
    static int Main(string[] arguments)
    {
        if (arguments is ["--make-sounds", var folder]) return SoundMaker.Run(folder);
        Options options;
        try { options = Options.Read(arguments); }
        catch (FormatException error)
        {
            Console.Error.WriteLine(error.Message);
            return 2;
        }
        try { return Run(options); }
        catch (Exception error) when ((error as TemplateException ?? error.GetBaseException()) is var cause
            && cause is ConfigurationException or TemplateException)
        {
            Console.Error.WriteLine($"Wheelhouse can't start. {cause.Message}");
            return 1;
        }
    }

    static int Run(Options options)
    {
        return options.Words switch
        {
            [] => OpenWindow(new("Wheelhouse", options.Width, options.Height), window => Show(options, window)),
            ["drive"] => Drive(options) ? 0 : 1,
            ["shots", .. var names] => Session.Drawn(options, puppet => Shots.Take(puppet, options, names)) ? 0 : 1,
            ["bench", "robot"] => RobotBench.Run(options) ? 0 : 1,
            ["bench"] => Bench.Run(options) ? 0 : 1,
            ["bench", "soak"] => Session.Drawn(options, puppet => Soak.Run(puppet, options)) ? 0 : 1,
            ["bench", var page] => Bench.Page(options, page) ? 0 : 1,
            [var word, ..] => Unknown(word),
        };
    }

    /// <summary>Shows a stage until the window closes; returns the exit code.</summary>
    public static int OpenWindow(WindowOptions options, Func<DesktopWindow, IStage> start)
    {
        Rehearsal.Begin();
        return DesktopWindow.Run(options, start);
    }

    /// <summary>The program in its window, with everything that this machine has.</summary>
    static Scene Show(Options options, DesktopWindow window)
    {
        var application = Start(options, new() { Fonts = Fonts, Window = window, Chance = new((int)TimeProvider.System.GetTimestamp()) });
        var outside = Outside.Current;
        outside.IsOnline = NetworkInterface.GetIsNetworkAvailable;
        outside.OpensPorts = true;
        outside.OpenedFile = options.File;
        if (!options.HasData && SecretTool.Find() is { } store) outside.Secrets = store;
        application.Part<Sounds>().Open(new SoundDevice(Console.Error.WriteLine));
        application.Scene.Vibrate = window.Vibrate;
        return application.Scene;
    }

    public static FontFolder Fonts => new(Console.Error.WriteLine);

    /// <summary>The program with the services that answer on this machine.</summary>
    public static Application Start(Options options, Platform platform)
    {
        var application = WheelhouseApp.Start(platform, options.Data);
        Outside.Current.Language = options.Language;
        Outside.Current.Web = new WebSwitch(new LocalServices(Country, Secret(ZylBulletinSecretID), Secret(ZylBulletinSignatureKey))
        {
            Accounts = new(new(Secret(ZylUCSecretKeyForRelease), Secret(ZylUCParamEncryptVector), application.Folder, platform.Clock,
                Replace: (path, text) => Files.Replace(path, text, secret: true), LocalMail.ShowCode, LocalMail.ShowPassword)),
        });
        Outside.Current.Device = new VirtualDevice();
        return application;
    }

    static string Secret(ZylKeyChainIndex index) => Configuration.Current.Secret(index);

    /// <summary>Where the system's settings say that this machine is.</summary>
    static string Country => RegionInfo.CurrentRegion.Name is { Length: 2 } name and not "IV" ? name : "US";

    /// <summary>Only a script that takes pictures, or is to be watched, needs a window.</summary>
    static bool Drive(Options options)
    {
        string[] lines = Console.In.ReadToEnd().Split('\n');
        return options.Window || lines.Any(line => line.TrimStart().StartsWith("shot "))
            ? Session.Drawn(options, puppet => new Script(puppet.Start(options.Width, options.Height), puppet.Shot, Console.Out).Run(lines))
            : Session.Silent(options, use => new Script(use, null, Console.Out).Run(lines));
    }

    static int Unknown(string word)
    {
        Console.Error.WriteLine($"There is no tool \"{word}\"");
        return 2;
    }
}
