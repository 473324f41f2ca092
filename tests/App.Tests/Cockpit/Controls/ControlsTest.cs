using System.Globalization;
using System.Numerics;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;

namespace App.Tests.Cockpit;

/// <summary>The cockpit with a gamepad plugged in, and an ear at the robot.</summary>
public abstract class ControlsTest : CockpitTest
{
    protected const int Pad = 7;

    protected InputState Input => Scene.Input;

    protected static ControllerType Device
    {
        get => UserSettings.Controller.Value;
        set => UserSettings.Controller.Value = value;
    }

    protected ControlsTest()
    {
        Input.GamepadFound(Pad, "Pad");
        Scene.Resize(1920, 1080);
        Headless.Run();
    }

    /// <summary>Lets one frame pass, and gives the words that drive and fire, in the order in which they reached the robot.</summary>
    protected (ZylKeys Key, ulong Word)[] Words()
    {
        Forget();
        Headless.Run();
        return
        [
            .. from line in Told(nameof(ZylGimbalControlMode), nameof(ZylMainControllerVirtualStick), nameof(ZylVyrmekWaterGunWaterGunFire))
               let parts = line.Split(' ')
               select (Enum.Parse<ZylKeys>(parts[0]), ulong.Parse(parts[1], CultureInfo.InvariantCulture)),
        ];
    }

    /// <summary>What the next frame asks of the robot: the sticks to the right and up, in hundredths, and whether to fire.</summary>
    protected (Vector2 Move, Vector2 Aim, bool Fire) Frame()
    {
        var words = Words().Where(static word => word.Key != ZylGimbalControlMode).ToDictionary(); // a change of device sends one more
        var sticks = StickPacket.Unpack(words[ZylMainControllerVirtualStick]);
        return (Hundredths(sticks.LeftHorizontal, sticks.LeftVertical), Hundredths(sticks.RightHorizontal, sticks.RightVertical),
            words[ZylVyrmekWaterGunWaterGunFire] == 1);
    }

    protected static (Vector2, Vector2, bool) Asked(float right = 0, float forward = 0, float turn = 0, float up = 0, bool fire = false) =>
        (new(right, forward), new(turn, up), fire);

    /// <summary>Reports a finger, without letting a frame pass.</summary>
    protected void Finger(int id, PointerPhase phase, string over, float right = 0, float up = 0, float pressure = 1) =>
        Input.Pointer(id, phase, Middle(over) + new Vector2(right, up), pressure);

    protected Vector2 Middle(string path) => Headless.MiddleOf(Headless.Find(path));

    /// <summary>Drives forward at full speed and fires, by one device.</summary>
    protected void Charge(ControllerType device)
    {
        switch (device)
        {
            case ControllerType.CT_Touchscreen:
                Finger(0, PointerPhase.Down, "HandleRocker");
                Finger(0, PointerPhase.Move, "HandleRocker", up: 200);
                Finger(1, PointerPhase.Down, "LeftFire");
                Finger(2, PointerPhase.Down, "RightFire");
                break;
            case ControllerType.CT_BluetoothJoystick:
                Input.Gamepad(Pad, PadAxis.LeftY, 1);
                Input.Gamepad(Pad, PadAxis.RightTrigger, 1);
                break;
            default:
                foreach (var key in (Key[])[Key.W, Key.LeftShift, Key.MouseLeft]) Input.Press(key);
                break;
        }
        Assert.Equal(Asked(forward: 100, fire: true), Frame());
        Assert.Equal(device, Device);
    }

    static Vector2 Hundredths(float right, float up) => Vector2.Round(new Vector2(right, up) * 100) + Vector2.Zero;
}
