using System.Numerics;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using Wheelhouse.Virtual;

namespace Wheelhouse.Workbench;

/// <summary>The steps that several acts share.</summary>
static class PupilSteps
{
    public const string NewFirmware = "00.06.0200";

    /// <summary>The settings' speed levels that differ from the usual one, with their top speeds in metres a second.</summary>
    public static readonly (string Level, float Speed)[] SpeedLevels = [("Slow", 0.8f), ("Fast", 2.5f)];

    /// <summary>
    /// Leads from an empty folder through the two questions, the entrance, the setup guide and the first tip to the menu.
    /// </summary>
    public static void FirstStart(params Pupil[] pupils)
    {
        bool allowsFigures = pupils[0].Room.Pick(true, false);
        foreach (var pupil in pupils) pupil.Start();
        foreach (string button in (string[])["ViewPrivacyPolicy/Card/Panel/OKButton", allowsFigures ? Pupil.Yes : Pupil.No])
            foreach (var pupil in pupils) pupil.Click(button);
        foreach (var pupil in pupils) pupil.Click("WithoutAccountButton");
        foreach (var pupil in pupils) pupil.Arrive("TutorialViewEnterMenu");
        // Whoever allows usage figures gets a card with questions besides the tip
        for (int overlays = allowsFigures ? 2 : 1; overlays > 0; overlays--)
        {
            foreach (var pupil in pupils)
            {
                pupil.Until(() => SeesOverlay(pupil));
                pupil.Tap(Key.Escape);
            }
        }
        foreach (var pupil in pupils) pupil.Until(() => !SeesOverlay(pupil));

        static bool SeesOverlay(Pupil pupil) => pupil.Sees("TutorialViewEnterMenu") || pupil.Sees("ViewQuestionnaire/ContentPanel");
    }

    /// <summary>Waits for a tip that is shown once, and closes it.</summary>
    public static void CloseTip(this Pupil pupil, string tip)
    {
        pupil.Until(() => pupil.Sees($"TutorialView{tip}"), what: $"the tip {tip}");
        pupil.Tap(Key.Return);
        pupil.Until(() => !pupil.Sees($"TutorialView{tip}"), what: $"the end of the tip {tip}");
    }

    /// <summary>Waits for a prompt with that text, and agrees.</summary>
    public static void Confirm(this Pupil pupil, string textKey, float seconds)
    {
        pupil.Until(() => pupil.Sees(Pupil.PromptText), seconds);
        pupil.Check(pupil.Use.Text(Pupil.PromptText) == Languages.GetTextByKey(textKey), $"the prompt is {textKey}");
        pupil.Click(Pupil.Yes);
    }

    /// <summary>Waits until a page is open and no loading or waiting page lies over it.</summary>
    public static void Arrive(this Pupil pupil, string page) =>
        pupil.Until(() => pupil.Sees(page) && !pupil.Sees("ViewLoading") && !pupil.Sees("ViewWaitting"), what: page);

    /// <summary>Opens the settings from the menu, and clicks some controls on a tab. The settings stay open.</summary>
    public static void OpenSettings(this Pupil pupil, string tab, params ReadOnlySpan<string> controls) =>
        pupil.Click(["Top/Icons/Setting", $"ViewSetting/Tabs/{tab}", .. controls]);

    /// <summary>Enters the cockpit from the menu.</summary>
    public static void EnterCockpit(this Pupil pupil, bool firstTime = true)
    {
        pupil.Click("ButtonEnterSinglePlayer");
        pupil.Arrive("ViewSinglePlayer");
        if (firstTime) pupil.CloseTip("SingleMoveAndControl");
        pupil.Use.Seconds(1);
    }

    public static void LeaveCockpit(this Pupil pupil)
    {
        pupil.Tap(Key.Escape);
        pupil.Click("PausePanel/BgImage/Quit", Pupil.Yes);
        pupil.Arrive("ViewMenu");
    }

    /// <summary>Drives forward at full throttle for a moment, and back as far. The pupil is in the cockpit.</summary>
    public static void CheckTopSpeed(this Pupil pupil, float speed)
    {
        var start = pupil.Place();
        pupil.Hold(0.8f, Key.W, Key.LeftShift);
        pupil.CheckNear(pupil.Robot.Body.Speed.X, speed, speed / 10);
        pupil.Check(Vector3.Distance(start, pupil.Place()) > speed / 3);
        pupil.Hold(0.8f, Key.S, Key.LeftShift);
    }

    /// <summary>Starts the skill for the first time, in the cockpit, and waits until it has ended.</summary>
    public static void RunSkill(this Pupil pupil)
    {
        var programs = pupil.Robot.Get<ProgramsModule>();
        pupil.Tap(Key.Q);
        pupil.Until(() => programs.State != ZylScratchState.Idle);
        pupil.CloseTip("SingleCustomSkill");
        pupil.Until(() => programs.State == ZylScratchState.Idle);
    }

    /// <summary>Installs firmware, from the menu and back to it.</summary>
    public static void InstallFirmware(this Pupil pupil)
    {
        pupil.Check(pupil.FirmwareVersion() != NewFirmware);
        pupil.Click("FirmwareUpgradeStateInfo/ImageBg", "PageWaitInstall/Root/ButtonOK");
        pupil.Confirm("firmware_upgrade_suc_desc", seconds: 30);
        pupil.Arrive("ViewMenu");
        pupil.Check(pupil.FirmwareVersion() == NewFirmware);
    }

    public static string FirmwareVersion(this Pupil pupil) => pupil.Robot.Get<FirmwareModule>().Version;

    public static Vector3 Place(this Pupil pupil) => pupil.Robot.Body.Node.WorldPosition;
}
