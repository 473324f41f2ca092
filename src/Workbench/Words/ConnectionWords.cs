using Engine;
using Wheelhouse.Bridge;

namespace Wheelhouse.Workbench;

/// <summary>Words for the networks between application and robot, and for the robot's own gamepad.</summary>
sealed class ConnectionWords : IWordList
{
    public IEnumerable<Word> Words(Script script)
    {
        var use = script.Use;
        var wifi = Steps.Robot.Machine.WiFi;
        return
        [
            new("ports", "opens the UDP ports, for pairing; from here on waiting takes real time", () => OpenPorts(use.Scene)),
            new("wifi join NAME", "joins a virtual network, as in the system's settings", (string name) =>
            {
                if (!wifi.JoinVirtual(name)) throw new HeadlessException($"there is no network \"{name}\"");
                use.Run();
            }),
            new("cable on|off", "plugs a network cable in or out", (bool on) => { wifi.VirtualCable = on; }),
            new("robot gamepad on|off", "plugs in a gamepad at the robot, for the pad words, or pulls it", (bool on) =>
            {
                var input = use.Scene.Input;
                input.ReservesGamepad = on;
                if (!on) input.GamepadLost(0);
                else if (input.ReservedGamepads.Count == 0) input.GamepadFound(0, "Script");
                use.Run();
            }),
        ];
    }

    static void OpenPorts(Scene scene)
    {
        if (Outside.Current.OpensPorts) return;
        Outside.Current.OpensPorts = true;
        scene.All<ZylConnectionController>().FirstOrDefault()?.RestartUDPServer();   // unless it is still to start
        scene.Tasks.Run(KeepRealTime(scene));
    }

    /// <summary>Datagrams are no work that the clock waits for, so each frame leaves them some time.</summary>
    static IEnumerator<Wait> KeepRealTime(Scene scene)
    {
        while (true)
        {
            scene.Work(static () => SpinWait.SpinUntil(static () => false, millisecondsTimeout: 8));
            yield return Wait.Frame;
        }
    }
}
