using System.Numerics;
using Engine;
using Wheelhouse.Frame;
using Wheelhouse.Play;
using Wheelhouse.Virtual;
using static Wheelhouse.Bridge.ZylKeys;
using static Wheelhouse.Frame.ModuleType;

namespace Wheelhouse.Workbench;

/// <summary>Drives at random with every device at once, while the robot comes and goes and one page follows the other.</summary>
public sealed class Monkey(Headless use, VirtualDevice robot)
{
    static readonly Key[] keys =
    [
        Key.W, Key.W, Key.A, Key.S, Key.D, Key.LeftShift, Key.Up, Key.Down, Key.Left, Key.Right, Key.MouseLeft, Key.MouseLeft,
        Key.MouseRight, Key.Tab, Key.Q, Key.E, Key.R, Key.F, Key.G, Key.Return,
    ];

    readonly Random random = use.Scene.Random;
    readonly InputState input = use.Scene.Input;

    /// <summary>Off: the robot stays, and reports only what is true.</summary>
    public bool UpsetsRobot { get; set; } = true;

    public int LinkLosses { get; private set; }
    public int Pages { get; private set; }

    /// <summary>Frames in which the sticks controlled the robot.</summary>
    public int Driven { get; private set; }

    static bool InCockpit => UIViewRoot.ViewIsExist(MT_SinglePlayer) || UIViewRoot.ViewIsExist(MT_FPVTool);

    Vector2 RandomPoint => use.Scene.Screen * new Vector2(random.NextSingle(), random.NextSingle());

    /// <summary>Goes from the menu into a cockpit, stays so many seconds unless a random input leads out, and returns.</summary>
    public void Trip(float seconds, ModuleType page) => Trip(page, () => Drive(seconds, static () => InCockpit));

    /// <summary>Goes from the menu into a cockpit, where somebody else drives, and returns.</summary>
    public void Trip(ModuleType page, Action drive)
    {
        use.InFrame(() => Enter(page));
        Pages++;
        use.Seconds(0.5f);
        drive();
        use.InFrame(Leave);
        use.Seconds(2.5f);
    }

    /// <summary>Gives random input for so many seconds or until the condition fails, and then releases everything.</summary>
    public void Drive(float seconds, Func<bool> condition)
    {
        for (double end = use.Scene.Time + seconds; use.Scene.Time < end && condition();)
        {
            Act();
            use.Run();
            if (!use.Scene.Focus.Navigates) Driven++;
        }
        Refocus();
    }

    static void Enter(ModuleType page)
    {
        if (page == MT_FPVTool) CommonEvents.OpenView(page);
        else EventMachine.SendEvent(CommonEventID.Event_Logic_EnterModule, page);
    }

    void Leave()
    {
        robot.Restore();
        InfoShow.ClosePrompt();
        if (UIViewRoot.ViewIsExist(MT_QXConnection)) CommonEvents.CloseView(MT_QXConnection);
        if (UIViewRoot.ViewIsExist(MT_FPVTool)) CommonEvents.CloseView(MT_FPVTool);
        EventMachine.SendEvent(SPEventID.Event_UIEnd);
    }

    /// <summary>One frame's random input; the numbers say how often in a thousand frames.</summary>
    void Act()
    {
        switch (random.Next(1000))
        {
            case < 100: input.Turn(new(Signed(40), Signed(15))); break;
            case < 200: Switch(keys[random.Next(keys.Length)]); break;
            case < 260: input.Pointer(random.Next(-1, 3), (PointerPhase)random.Next(3), RandomPoint); break;
            case < 300: input.Gamepad(0, (PadAxis)random.Next(6), Signed(1)); break;
            case < 320: input.Gamepad(0, (PadButton)random.Next(15), random.Next(3) == 0); break;
            case < 323: use.Tap(Key.Escape); break;
            case < 326: Replug(); break;
            case < 328: Refocus(); break;
            case < 352 when !UpsetsRobot: break;
            case < 330: LoseLink(); break;
            case < 340: robot.Restore(); break;
            case < 344: robot.Push(ZylArmorUnderAttack, $$"""{"index":{{random.Next(1, 7)}},"damage":10}"""); break;
            case < 348: robot.Push(ZylVyrmekSystemCurrentHP, $$"""{"value":{{random.Next(6) * 20}}}"""); break;
            case < 350: robot.Push(ZylVyrmekBatteryPowerPercent, $$"""{"value":{{random.Next(101)}}}"""); break;
            case < 352: robot.Push(ZylVyrmekClawConnection, random.Next(2) == 0 ? """{"value":true}""" : """{"value":false}"""); break;
            case < 372: StartChallenge(); break;
        }
    }

    /// <summary>Random input alone seldom gets from the open cards into a game.</summary>
    void StartChallenge() => use.InFrame(() =>
    {
        if (use.Scene.All<InfoPanel>().FirstOrDefault() is { IsLeaving: false } cards && use.Scene.Focus.IsReachable(cards.Node))
            cards.OnClickStartButton(random.Next(2) == 0 ? "Shoot" : "Race");
    });

    float Signed(float limit) => limit * (2 * random.NextSingle() - 1);

    void Switch(Key key)
    {
        if (input.IsHeld(key)) input.Release(key);
        else input.Press(key);
    }

    void Replug()
    {
        if (input.Gamepads.Count > 0) input.GamepadLost(0);
        else input.GamepadFound(0, "Gamepad");
    }

    /// <summary>Releases everything that is held.</summary>
    void Refocus()
    {
        input.Focus(false);
        use.Run();
        input.Focus(true);
    }

    void LoseLink()
    {
        robot.Drop();
        LinkLosses++;
    }
}
