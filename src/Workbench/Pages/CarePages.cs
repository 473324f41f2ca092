/*
 * Lists the pages for setting up and looking after the robot, and for the tips. Most go through
 * Open, which opens a module from the menu, may choose a button and then waits; the number of
 * seconds picks the moment of a running animation that the page shows. The wizard's pages go
 * through ToWizard instead, which jumps to a step by an event. Tips need the screen they belong
 * to, so Tip is given the way there.
 */
using Engine;
using Wheelhouse.Frame;
using Wheelhouse.Maintenance;

namespace Wheelhouse.Workbench;

/// <summary>The first-run wizard, addressing, calibration, tips, help and bulletins.</summary>
sealed class CarePages : IPageList
{
    public IEnumerable<Page> Pages =>
    [
        new("GuideConnect", use => ToWizard(use, SystemGuidance.state.start)),
        new("GuideWaiting", use => use.SignIn()),
        new("GuideMotors", use => ToWizard(use, SystemGuidance.state.MotorAddress)),
        new("GuideArmour", use => ToWizard(use, SystemGuidance.state.AmorAddress)),
        new("GuideFinish", use => ToWizard(use, SystemGuidance.state.Finish)),
        new("GuideFailure", use =>
        {
            ToWizard(use, SystemGuidance.state.MotorAddress);
            // Sent after the wizard has reached a step, since the failure replaces that step's
            // page.
            use.InFrame(static () => EventMachine.SendEvent(GuidanceEventID.EventID_GuidanceStartStep, GuidancePage.Failure));
            use.Seconds(1);
        }),
        new("MotorsPlace", use => Open(use, ModuleType.MT_MotorAddress, 3.5f)),
        new("MotorsExplain", use => Open(use, ModuleType.MT_MotorAddress, 3.5f, "Step0/OkButton")),
        new("MotorsAssign", use => Open(use, ModuleType.MT_MotorAddress, 3.5f, "Step0/OkButton", 6.5f)),
        new("MotorsTrial", use =>
        {
            Open(use, ModuleType.MT_MotorAddress, 3.5f, "Step0/OkButton", 14);
            // The first motor is pressed and let go, while the second one stays held, so the page
            // ends in the middle of its trial.
            use.Press("Stage2/RobotImage/Motor2");
            use.Seconds(1.2f);
            use.Release();
            use.Press("Stage2/RobotImage/Motor3");
            use.Seconds(0.6f);
        }),
        new("Armour", use => Open(use, ModuleType.MT_ArmorAddress, 4.3f)),
        new("ArmourDone", use => Open(use, ModuleType.MT_ArmorAddress, 14)),
        new("ArmourSkipped", use =>
        {
            Open(use, ModuleType.MT_ArmorAddress, 1, "Content/OKButton");
            // Skipping asks for a confirmation, which has to be given before the ten seconds can
            // run.
            use.Choose(Steps.Confirm);
            use.Seconds(10);
        }),
        new("CalibrationStart", use => Open(use, ModuleType.MT_GimbalChassisCalibrate, 1)),
        new("CalibrationWarmUp", use => Calibrate(use, 1.5f)),
        new("CalibrationSide", use => Calibrate(use, 7.6f)),
        new("CalibrationMeasure", use => Calibrate(use, 9.3f)) { Walk = Walk.EachLanguage },
        new("CalibrationGimbal", use => Calibrate(use, 22)),
        new("TipMenu", use => Tip(use, StatisticType.EnterMenu, Steps.ToMenu)),
        new("TipBattle", use => Tip(use, StatisticType.EnterBattle, ToLobby)),
        .. ((StatisticType[])
        [
            StatisticType.SingleMoveAndControl, StatisticType.SingleShootInfrared, StatisticType.SingleShootWaterGun,
            StatisticType.SingleCustomSkill,
        ]).Select(tip => new Page($"Tip{tip}", use => Tip(use, tip, CockpitPages.ToCockpit))),
        new("TipSingleTracking", use => Tip(use, StatisticType.SingleTracking, ToFollowing)),
        new("Help", use => Open(use, ModuleType.MT_Support, 0.5f)),
        new("FeedbackLoading", use => Open(use, ModuleType.MT_FeedBack, 0.1f)) { Walk = Walk.Never, Shows = ["ViewFeedBack"] },
        new("Bulletins", use => Open(use, ModuleType.MT_Bulletin, 0.5f, "Content/Cell0")) { Previews = ["Panel/Content"] },
    ];

    /// <summary>The robot is away at first, or the wizard would end by itself.</summary>
    static void ToWizard(Headless use, SystemGuidance.state step)
    {
        // Has to come before SignIn, which is what brings up the wizard.
        Steps.Robot.Drop();
        use.SignIn();
        // The wizard begins at start by itself, so just a later step is asked for.
        if (step != SystemGuidance.state.start) use.InFrame(() => EventMachine.SendEvent(GuidanceEventID.EventID_UI2GuidanceState, step));
        use.Seconds(1);
    }

    /// <summary>
    /// The first wait lets the page appear and the second one follows the button. For
    /// "Step0/OkButton", the same start with 6.5 or 14 seconds gives two stages of one procedure.
    /// </summary>
    static void Open(Headless use, ModuleType page, float seconds, string? button = null, float then = 0)
    {
        use.ToMenu();
        use.OpenView(page, seconds);
        if (button is not null) use.Choose(button);
        use.Seconds(then);
    }

    /// <summary>
    /// The seconds count from the start button, so the pages at 1.5, 7.6, 9.3 and 22 are moments of
    /// the same run. A change to the length of one stage moves the later ones.
    /// </summary>
    static void Calibrate(Headless use, float seconds) => Open(use, ModuleType.MT_GimbalChassisCalibrate, 0.5f, "StartButton", seconds);

    /// <summary>
    /// Shows the tip by a direct call after the page is reached, so it doesn't depend on whether
    /// the user has done what would normally bring it up.
    /// </summary>
    static void Tip(Headless use, StatisticType tip, Action<Headless> toPage)
    {
        toPage(use);
        use.InFrame(() => SystemTutorial.OnShowModuleTutorial(tip));
        use.Seconds(0.5f);
    }

    static void ToLobby(Headless use)
    {
        use.ToMenu();
        use.Choose("ButtonEnterBattle");
        use.Seconds(4);
    }

    /// <summary>
    /// Stops at the search, without the taps that would choose a person.
    /// </summary>
    static void ToFollowing(Headless use)
    {
        CockpitPages.ToCockpit(use);
        use.Tap(Key.F);
        use.Seconds(1);
    }
}
