/*
 * Drives a headless program from its start to a named page, by clicks, keys, pushed values and
 * direct calls. Bench runs a process for each key of All, where MeteredStage calls the action
 * once, after the first picture; the state in which an action leaves the program is what gets
 * measured. ToMenu is the common stretch of the way: EnterCockpit goes on from there, while
 * ToEmpty hides the menu's views and AddPicture lays an image over the bare canvas for the world
 * pages.
 */
using System.Numerics;
using Engine;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.World;

namespace Wheelhouse.Tools;

/// <summary>The program's pages, each with the way to it from the start, and a moment at which it is worth a look.</summary>
static class Pages
{
    /// <summary>
    /// Bench passes each key on the command line and prints it in its table, so a key must differ
    /// from Bench's own four names, and "Menu" has to stay because the memory figure is read from
    /// it. The actions are only stored here; none runs until its page is asked for.
    /// </summary>
    public static IReadOnlyDictionary<string, Action<Headless>> All { get; } = new Dictionary<string, Action<Headless>>
    {
        ["Board"] = use =>
        {
            use.Scene.Open("Board", ToEmpty(use));
            use.Run(30);
        },
        ["Logo"] = use => use.Seconds(0.9f),
        ["Consent"] = SignInWays.ToConsent,
        ["Entrance"] = SignInWays.ToEntrance,
        ["Login"] = SignInWays.ToLogin,
        ["ScreenKeyboard"] = SignInWays.ToScreenKeyboard,
        ["PasswordReset"] = SignInWays.ToPasswordReset,
        ["Registration"] = SignInWays.ToProfile,
        ["PicturePicker"] = SignInWays.ToPicturePicker,
        ["Menu"] = ToMenu,
        ["Loading"] = use =>
        {
            ToMenu(use);
            Loading.Enable = true;
            Loading.SetValue(0.62f);
            Loading.SetTipInfo(ModuleType.MT_SinglePlayer);
            use.Seconds(2);
        },
        ["Prompt"] = use =>
        {
            ToMenu(use);
            // Both answers do nothing, since the prompt is only there to be seen.
            InfoShow.ShowSelectPrompt(Languages.GetTextByKey("menu_popup_quit_desc"), () => { }, () => { });
            use.Seconds(1);
        },
        ["PromptList"] = use =>
        {
            ToMenu(use);
            // The enum's names form the ends of the text keys, so a language added to the enum
            // needs a text under the matching key.
            string[] names = [.. Enum.GetNames<ZylLanguageType>().Select(name => Languages.GetTextByKey($"setting_language_type_{name}"))];
            InfoShow.ShowMultiSelectPrompt(names, 1, null, title: Languages.GetTextByKey("setting_system_language_popup_title"));
            use.Seconds(1);
        },
        ["PromptLong"] = use =>
        {
            ToMenu(use);
            // The remainder runs through nine tips twice: 1 gives tip 2, 8 gives tip 9, 9 gives
            // tip 1, and 18 ends on tip 1 again. The 18 paragraphs make the prompt long.
            var tips = Enumerable.Range(1, 18).Select(i => Languages.GetTextByKey($"loading_tip_single_{i % 9 + 1}"));
            InfoShow.ShowPrompt(string.Join("\n\n", tips));
            use.Seconds(1);
        },
        ["Toast"] = use =>
        {
            ToMenu(use);
            Toast.MakeResidentMessage("APP_Exception_Info");
            use.Seconds(1);
        },
        ["Waiting"] = use =>
        {
            ToMenu(use);
            Waitting.ShowWaitting(Languages.GetTextByKey("loading_title"));
            Toast.MakeMessage(Languages.GetTextByKey("media_save_sucess"), ToastSheme.Sucess);
            use.Seconds(1);
        },
        ["Drive"] = use =>
        {
            use.Scene.Open("LivePicture", ToEmpty(use));
            for (int i = 0; i < 80; i++)
            {
                // The pose is sent anew before each of the 80 frames, so the last frame still has
                // a fresh command.
                ControllerFactory.Current.SendPose(0.8f, 0.6f, 0, -0.08f, true, true);
                use.Run();
            }
        },
        ["Cockpit"] = use =>
        {
            ToCockpit(use);
            Circle(use);
        },
        ["CockpitThumbs"] = use =>
        {
            ToCockpit(use);
            use.Press("LeftJoystick", 0);
            use.Press("RightJoystick", 1);
            // Pointer 0 goes out in one move and pointer 1 in ten. Neither is released, so both
            // sticks are still held when the action returns.
            use.Move(0, new(90, 120));
            for (int i = 0; i < 10; i++) use.Move(1, new(12, 3));
        },
        ["CockpitGamepad"] = use =>
        {
            ToCockpit(use);
            use.Scene.Input.GamepadFound(0, "Gamepad");
            // Nothing sets the axis back, so the stick stays half deflected after the action.
            use.Scene.Input.Gamepad(0, PadAxis.RightX, 0.5f);
            use.Seconds(0.5f);
        },
        ["CockpitOut"] = use =>
        {
            ToCockpit(use);
            ((Virtual.VirtualDevice)Outside.Current.Device!).Push(Bridge.ZylKeys.ZylVyrmekClawConnection, """{"value":true}""");
            ControllerFactory.Current.SetRobotState(RobotState.Dead);
            use.Seconds(1);
        },
        ["CockpitHot"] = use =>
        {
            ToCockpit(use);
            // Only the simulated device can be told what to report, so the cast throws with a
            // device of another type.
            var robot = (Virtual.VirtualDevice)Outside.Current.Device!;
            robot.Push(Bridge.ZylKeys.ZylVyrmekSystemGunCoolDown, """{"value":840}""");
            robot.Push(Bridge.ZylKeys.ZylVyrmekSystemCurrentHP, """{"value":320}""");
            Circle(use);
        },
        ["CockpitSimulator"] = use =>
        {
            ToMenu(use);
            // This has to come between the menu and the cockpit, which is why ToCockpit, doing
            // both in one go, isn't used here.
            GlobeValue.IsSimulator = true;
            EnterCockpit(use);
            Circle(use);
        },
        ["CockpitBoard"] = use =>
        {
            use.Scene.Open("CockpitBoard", ToEmpty(use));
            ControllerFactory.Current.SendCameraDigitalZoom(320, isSmooth: false);
            use.Run();
            use.Tap(Key.Down);
            use.Seconds(1);
        },
        ["Pause"] = use =>
        {
            ToCockpit(use);
            use.Tap(Key.Escape);
            use.Seconds(0.5f);
            use.Click("ManualSafetyButton");
            use.Seconds(0.5f);
        },
        ["DrivePage"] = use =>
        {
            ToMenu(use);
            use.InFrame(static () => CommonEvents.OpenView(ModuleType.MT_FPVTool));
            use.Seconds(2);
            Circle(use);
        },
        ["Duel"] = use =>
        {
            var robot = ToArena(use).GetVirtualRobot()!;
            var other = robot.Node.Parent!.AddChild("Opponent").Add<VirtualRobot>();
            // Half a unit aside and 1.6 ahead make a distance of about 1.68 at the same height. A
            // world position is used as a local one, which names the same place as long as the
            // shared parent is neither moved nor turned.
            other.Node.LocalPosition = robot.Node.WorldPosition + new Vector3(0.5f, 0, 1.6f);
            other.Node.Rotation = Node.Turned(0, 200);
            (robot.Machine.Model.Paint, other.Machine.Model.Paint) = (RobotPaint.Red, RobotPaint.Blue);
            robot.Node.Parent.Add<Volley>();
            foreach (var fighter in (VirtualRobot[])[robot, other])
            {
                // The right assignment runs first, so the maximum is already raised when HP is
                // set. A million points keep ordinary hits from ending the fight early.
                fighter.HP = fighter.MaxHP = 1e6f;
                fighter.Node.Add<AIController>().Type = AIController.ControlType.AI;
            }
            use.Seconds(1.5f);
        },
        ["DriveForward"] = use => WorldPages.Drive(use, AddPicture(use), forward: 1),
        ["DriveSideways"] = use => WorldPages.Drive(use, AddPicture(use), right: -1),
        ["DriveTurn"] = use => WorldPages.Drive(use, AddPicture(use), turn: 0.25f),
        ["Beam"] = use => WorldPages.Beam(use, AddPicture(use)),
        ["Robots"] = use => WorldPages.Robots(use, AddPicture(use)),
        ["ArenaTop"] = use => WorldPages.ArenaTop(use, AddPicture(use)),
        ["Chase"] = use => WorldPages.Chase(use, AddPicture(use)),
        ["Skills"] = use => WorldPages.Skills(use, AddPicture(use)),
        ["DuelSide"] = use => WorldPages.DuelSide(use, AddPicture(use)),
    };

    public static void ToMenu(Headless use) => SignInWays.ToMenu(use);

    static void ToCockpit(Headless use)
    {
        ToMenu(use);
        EnterCockpit(use);
    }

    /// <summary>With all instruments.</summary>
    static void EnterCockpit(Headless use)
    {
        // Written before the click, so that the setting is in place when the cockpit opens. The
        // menu must be showing, as the button is on it.
        SettingManager.SetValue(true, "Display", "FPVGimbalScaleEnable");
        use.Click("ButtonEnterSinglePlayer");
        use.Seconds(3);
    }

    /// <summary>Keys that stay held: the picture never rests, and no wall is in the way.</summary>
    static void Circle(Headless use)
    {
        // W runs alone for 0.8 seconds before Right joins it, so at the end W has been down for
        // 1.1 seconds and Right for 0.3.
        use.Scene.Input.Press(Key.W);
        use.Seconds(0.8f);
        use.Scene.Input.Press(Key.Right);
        use.Seconds(0.3f);
    }

    /// <summary>The canvas without anything on it.</summary>
    public static Node ToEmpty(Headless use)
    {
        ToMenu(use);
        var root = use.Find("UIViewRoot");
        // The views are switched off rather than removed, so they stay children of the root. What
        // a caller adds afterwards isn't touched by this loop and shows alone.
        foreach (var view in root.Children) view.Active = false;
        return root;
    }

    /// <summary>The simulated robot's own view, over the whole window.</summary>
    static UnRealController ToArena(Headless use)
    {
        // Comes first because it also goes to the menu; the controller's instance is read only
        // after that.
        var picture = AddPicture(use);
        var robot = UnRealController.Instance!;
        robot.CreateConnect("VirtualRobot", "Simulator");
        use.Seconds(1);
        // Read only after a second of frames since the connection was made; without a camera by
        // then, this line throws. From here on the camera's view goes into the picture.
        VirtualCamera.Instance!.Camera.Screen = picture;
        return robot;
    }

    /// <summary>
    /// Goes to the menu by itself through ToEmpty, so a page calls it before its own steps. The
    /// image is returned without a texture, for the caller to have filled.
    /// </summary>
    static Image AddPicture(Headless use)
    {
        var picture = ToEmpty(use).AddChild("Picture");
        picture.Fill();
        return picture.Add<Image>();
    }
}
