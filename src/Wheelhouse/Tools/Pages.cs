using System.Numerics;
using Engine;
using Wheelhouse.Control;
using Wheelhouse.Frame;

namespace Wheelhouse.Tools;

/// <summary>The program's pages, each with the way to it from the start, and a moment at which it is worth a look.</summary>
static class Pages
{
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
            InfoShow.ShowSelectPrompt(Languages.GetTextByKey("menu_popup_quit_desc"), () => { }, () => { });
            use.Seconds(1);
        },
        ["PromptList"] = use =>
        {
            ToMenu(use);
            string[] names = [.. Enum.GetNames<ZylLanguageType>().Select(name => Languages.GetTextByKey($"setting_language_type_{name}"))];
            InfoShow.ShowMultiSelectPrompt(names, 1, null, title: Languages.GetTextByKey("setting_system_language_popup_title"));
            use.Seconds(1);
        },
        ["PromptLong"] = use =>
        {
            ToMenu(use);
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
            AddPicture(use).Node.Add<LivePicture>();
            for (int i = 0; i < 80; i++)
            {
                ControllerFactory.Current.SendPose(0.8f, 0.6f, 0, -0.08f, true, true);
                use.Run();
            }
        },
        ["Duel"] = use =>
        {
            var robot = ToArena(use).GetVirtualRobot()!;
            var other = robot.Node.Parent!.AddChild("Opponent").Add<VirtualRobot>();
            other.Node.LocalPosition = robot.Node.WorldPosition + new Vector3(0.5f, 0, 1.6f);
            other.Node.Rotation = Node.Turned(0, 200);
            (robot.Machine.Model.Paint, other.Machine.Model.Paint) = (RobotPaint.Red, RobotPaint.Blue);
            robot.Node.Parent.Add<Volley>();
            foreach (var fighter in (VirtualRobot[])[robot, other])
            {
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

    /// <summary>The canvas without anything on it.</summary>
    public static Node ToEmpty(Headless use)
    {
        ToMenu(use);
        var root = use.Find("UIViewRoot");
        foreach (var view in root.Children) view.Active = false;
        return root;
    }

    /// <summary>The simulated robot's own view, over the whole window.</summary>
    static UnRealController ToArena(Headless use)
    {
        var picture = AddPicture(use);
        var robot = UnRealController.Instance!;
        robot.CreateConnect("VirtualRobot", "Simulator");
        use.Seconds(1);
        VirtualCamera.Instance!.Camera.Screen = picture;
        return robot;
    }

    static Image AddPicture(Headless use)
    {
        var picture = ToEmpty(use).AddChild("Picture");
        picture.Fill();
        return picture.Add<Image>();
    }
}
