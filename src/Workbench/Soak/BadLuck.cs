/*
 * Each call of Strike draws one number and turns it into at most one disturbance, acted out on the
 * app's robot, network flag, window or input. All go through the journal, which notes the step
 * before running it, so a fault raised by the disturbance already lists it.
 */
using Wheelhouse.Computer;
using Wheelhouse.Virtual;

namespace Wheelhouse.Workbench;

/// <summary>What happens to a roaming user from outside: the link comes and goes, the robot fails, the window changes.</summary>
sealed class BadLuck(RoamedApp app, Journal journal)
{
    static readonly (int Width, int Height)[] sizes = [(640, 360), (640, 480), (800, 360)];

    /// <summary>
    /// Shared with the scene, so an added or dropped draw here shifts all later choices of a seeded
    /// run.
    /// </summary>
    readonly Random random = app.Scene.Random;

    /// <summary>Mostly nothing. The numbers say how often in a thousand steps.</summary>
    public void Strike()
    {
        var input = app.Scene.Input;
        // The bounds add up: restoring has 150 - 15 = 135 chances in a thousand, and 203 to 999 do
        // nothing.
        switch (random.Next(1000))
        {
            case < 15: journal.Do("the link is cut", app.Robot.Drop); break;
            case < 150 when app.Robot.Get<LinkModule>().Cut: journal.Do("the link is restored", app.Robot.Restore); break;
            // Keeps the band closed when its guard fails; otherwise a 100 drawn with the link up
            // would go on to match the router's case.
            case < 150: break;
            case < 153:
                journal.Do("the machine joins the router", () => app.Robot.Machine.WiFi.JoinVirtual(MachineWiFi.RouterName));
                break;
            case < 175 when app.Robot.Machine.WiFi.Current?.Name != Hotspot:
                journal.Do("the machine joins the hotspot", Reconnect);
                break;
            case < 175: break;
            case < 180: journal.Do("the network comes or goes", () => app.IsOnline = !random.OneIn(3)); break;
            case < 183:
                journal.Do("a mishap is due", () => app.Robot.Get<MishapsModule>().Order(random.Pick(Enum.GetValues<Mishap>())));
                break;
            case < 188: journal.Do("the window is resized", Resize); break;
            case < 193: journal.Do("the window is minimised", Minimize); break;
            case < 198: journal.Do("the gamepad is pulled", () => input.GamepadLost(0)); break;
            case < 203: journal.Do("the robot's button is pressed", app.Robot.Get<ProgramsModule>().PressButton); break;
        }
    }

    /// <summary>Takes every obstacle out of the link's way.</summary>
    public void Reconnect()
    {
        app.Robot.Machine.WiFi.JoinVirtual(Hotspot);
        app.Robot.Restore();
    }

    public void Resize()
    {
        var (width, height) = random.Pick(sizes);
        app.Scene.Resize(width, height);
    }

    string Hotspot => app.Robot.Get<WiFiModule>().Hotspot.Name;

    void Minimize()
    {
        // Focus comes back before this returns, after 1 to 179 frames away.
        foreach (bool away in (bool[])[true, false])
        {
            app.Scene.Input.Focus(!away);
            app.Use.Run(away ? random.Next(1, 180) : 1);
        }
    }
}
