using App.Tests.Cockpit;
using Engine;
using Wheelhouse.Control;
using Wheelhouse.Frame;

namespace App.Tests.Play;

/// <summary>Looks at the cockpit and its robot as the one who drives does.</summary>
public abstract class PlayTest : CockpitTest
{
    protected List<string> Toasts { get; } = [];

    protected PlayTest() => Toast.ToastAction = (text, _) => Toasts.Add(text);

    protected static (bool Control, bool Gun) Locks => (ControllerFactory.Current.ControlLock, ControllerFactory.Current.GunLock);

    protected bool Shown(string path) => Headless.Find(path).Shown;

    protected void Click(string path)
    {
        Headless.Click(path);
        Headless.Seconds(0.5f);
    }

    protected void Tap(params ReadOnlySpan<Key> keys)
    {
        foreach (var key in keys)
        {
            Headless.Tap(key);
            Headless.Seconds(0.5f);
        }
    }

    /// <summary>Presses buttons of the gamepad 0, one after the other.</summary>
    protected void Tap(params ReadOnlySpan<PadButton> buttons)
    {
        foreach (var button in buttons)
        {
            Scene.Input.Gamepad(0, button, down: true);
            Headless.Run();
            Scene.Input.Gamepad(0, button, down: false);
            Headless.Seconds(0.5f);
        }
    }

    /// <summary>Whether keys move the robot, forth and back, and the mouse button makes it fire.</summary>
    protected (bool Moves, bool Fires) Try()
    {
        bool moves = false, fires = false;
        void OnShot(Node shot) => fires = true;
        Robot.Body.Shot += OnShot;
        foreach (var key in (Key[])[Key.W, Key.S])
        {
            Scene.Input.Press(key);
            Scene.Input.Press(Key.MouseLeft);
            Headless.Seconds(0.4f);
            moves |= Robot.Body.Speed.Length() > 0.2f;
            Scene.Input.Release(key);
            Scene.Input.Release(Key.MouseLeft);
            Headless.Seconds(1);
        }
        Robot.Body.Shot -= OnShot;
        return (moves, fires);
    }
}
