using System.Net.NetworkInformation;
using Engine;
using Engine.Desktop;
using Newtonsoft.Json;
using Wheelhouse.Frame;

namespace Wheelhouse.Workbench;

/// <summary>Goes from the menu to the cockpit, into the lab and back, at the program's own pace and with its browser and network.</summary>
static class Journey
{
    /// <summary>The argument that makes a process go there and print its figures.</summary>
    public const string ChildCommand = "measure-journey";

    static readonly Stay[] stays =
    [
        new("cockpit", static use => use.Click("ButtonEnterSinglePlayer"), static use => Drive(use, true)),
        new("menu after the cockpit", static use =>
        {
            Drive(use, false);
            BackToMenu(use);
        }),
        new("lab", static use => use.Click("ButtonEnterLAB"), static use => use.Click("EntrancePanel/Modules/Programs")),
        new("menu after the lab", BackToMenu),
    ];

    /// <param name="profiles">The folder in which the runtime notes what the journey compiles, as the program's does.</param>
    public static bool MeasureHere(ToolOptions options, string profiles)
    {
        Program.CompileAhead(profiles);
        JourneyStage? stage = null;
        int code = DesktopWindow.Run(new("Wheelhouse", options.Program.Width, options.Program.Height), window =>
        {
            var session = new Session(options.Program, window: window, browser: new Chromium());
            Outside.Current.IsOnline = NetworkInterface.GetIsNetworkAvailable;
            return stage = new(session, window, [new("start", Steps.ToMenu), new("menu", static _ => { }), .. stays]);
        });
        // What happens before the menu stands is measured by the start.
        if (code == 0) Console.WriteLine(JsonConvert.SerializeObject(stage!.Costs.Skip(1)));
        return code == 0;
    }

    static void Drive(Headless use, bool held)
    {
        foreach (var key in (Key[])[Key.W, Key.Right])
        {
            if (held) use.Scene.Input.Press(key);
            else use.Scene.Input.Release(key);
        }
    }

    static void BackToMenu(Headless use) => EventMachine.SendEvent(CommonEventID.Event_Logic_EnterMenu);
}
