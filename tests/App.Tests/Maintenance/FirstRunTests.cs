/*
 * Plays a newcomer's start without a display: sign-in, the wizard, the menu's tip, the cockpit and
 * the questions. The constructor starts the application as new, then tests sign in, send the login
 * event or jump to a later step by ResumeAt. Simulated time moves on through Headless.Seconds, and
 * several waits are chosen to end shortly before or after the five seconds in which a linked robot
 * passes the wizard. App.Robot.Drop and Restore cut and mend the link at chosen moments. Progress
 * is read from the stored counter and from the page that the open wizard shows, which can differ.
 */
using App.Tests.Frame;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.Maintenance;
using Wheelhouse.Workbench;
using static Wheelhouse.Frame.ModuleType;

namespace App.Tests.Maintenance;

/// <summary>The way of somebody who starts the application for the first time.</summary>
public class FirstRunTests : FrameTest
{
    static int Counter => StatisticManager.GetStatisticValue(StatisticType.GuidanceStep);

    /// <summary>
    /// Needs the wizard's view to be open: Find gives null otherwise and reading mStep throws.
    /// </summary>
    static int Page => UIViewRoot.Find<ViewGuidance>()!.mStep;

    /// <summary>
    /// Runs anew for every test and every data row; both flags have to be set before Start, or the
    /// application would come up with their former values.
    /// </summary>
    public FirstRunTests()
    {
        (App.IsReturningUser, App.GetsFirstRun) = (false, true);
        Start(Wired.Whole);
    }

    /// <summary>Enters the wizard of somebody whose counter stands at a later step.</summary>
    void ResumeAt(int step)
    {
        Headless.ToMenu();
        // The counter must be written before the event goes out, because the wizard takes its
        // first page from it.
        StatisticManager.Set(StatisticType.GuidanceStep, step);
        EventMachine.SendEvent(CommonEventID.Event_Logic_Guidance, true);
        Headless.Seconds(3);
    }

    [Fact]
    public void A_newcomer_drives_with_no_click_for_the_wizard_or_the_tips_and_sees_them_once()
    {
        Headless.SignIn();
        Assert.True(IsViewOpen(MT_Guidance) && IsViewOpen(MT_Waitting));
        Headless.Seconds(5);
        Assert.True(Headless.Find("TutorialViewEnterMenu").Shown);
        // The menu's tip shuts off the battle button, so clicking that throws, but leaves the
        // single-player button within reach. The newcomer thus goes on without closing the tip.
        Assert.Throws<HeadlessException>(() => Headless.Click("ButtonEnterBattle"));
        Headless.Click("ButtonEnterSinglePlayer");
        Headless.Seconds(5);
        Assert.True(Headless.Find("TutorialViewSingleMoveAndControl").Shown);
        Assert.Equal(PointerMode.Free, Window.Pointer);
        // Driving off closes the cockpit's tip by itself: W is pressed while the tip still frees
        // the pointer, and within 0.7 seconds the robot moves and the pointer is locked again.
        Scene.Input.Press(Key.W);
        Headless.Seconds(0.7f);
        Assert.True(App.Robot.Body.Speed.X > 0.3f);
        Assert.Equal((1, PointerMode.Locked), (Counter, Window.Pointer));
        Assert.DoesNotContain(Log, line => line.Contains("该状态已存在", StringComparison.Ordinal));

        Start(Wired.Whole);
        Headless.Seconds(4);
        Headless.Choose("ButtonEnterSinglePlayer");
        Headless.Seconds(4);
        // The log is searched instead of the open views, since a tip or wizard that came and went
        // during the waits would no longer be open here.
        Assert.DoesNotContain(Log, line => line.Contains("[ViewTutorial]") || line.Contains("[ViewGuidance]"));
    }

    [Fact]
    public void A_lost_link_starts_the_five_seconds_anew_and_no_spinner_covers_the_page_of_a_robot_that_stays_away()
    {
        Headless.SignIn();
        Headless.Seconds(1.5f);
        App.Robot.Drop();
        Headless.Seconds(0.8f);
        Assert.True(IsViewOpen(MT_Waitting));
        Headless.Seconds(9);
        Headless.Choose("Page/Connect");
        Assert.True(IsViewOpen(MT_InfoShow));
        App.Robot.Restore();
        Headless.Seconds(1);
        Assert.Equal((false, true), (IsViewOpen(MT_InfoShow), IsViewOpen(MT_Waitting)));
        // Counted from Restore, this makes 1 + 3.8 = 4.8 seconds, so the wizard must still be
        // open; the next half second leads to 5.3 and past the five. Time from before the loss
        // must not count, or the wizard would have closed earlier.
        Headless.Seconds(3.8f);
        Assert.True(IsViewOpen(MT_Guidance));
        Headless.Seconds(0.5f);
        Assert.True(IsViewOpen(MT_Menu) && !IsViewOpen(MT_Guidance) && !IsViewOpen(MT_Waitting));
    }

    /// <summary>
    /// The linked case leaves from the spinner, the others from the page for a missing robot. Only
    /// the close button of the top bar asks for confirmation, hence the third path's extra click.
    /// </summary>
    [Theory]
    [InlineData(true, "ViewWaitting/GuidanceLaterButton")]
    [InlineData(false, "ViewGuidance/Later")]
    [InlineData(false, "ViewGuidance/TopBar/Close", Confirm)]
    public void The_wizard_can_be_left_and_stays_away(bool linked, params string[] clicks)
    {
        if (!linked) App.Robot.Drop();
        Headless.SignIn();
        Headless.Choose(clicks);
        Headless.Seconds(6);
        Assert.True(IsViewOpen(MT_Menu) && !IsViewOpen(MT_Guidance) && !IsViewOpen(MT_Waitting));
    }

    [Fact]
    public void A_wizard_that_is_left_in_its_first_second_does_not_come_back()
    {
        Headless.Seconds(3);
        EventMachine.SendEvent(CommonEventID.Event_Logic_LoginSucess);
        Headless.Seconds(0.5f);
        // The end arrives half a second after the login, while the wizard is still starting. The
        // two seconds that follow give a late opening the time to show itself.
        EventMachine.SendEvent(GuidanceEventID.EventID_UI2GuidanceState, SystemGuidance.state.end);
        Headless.Seconds(2);
        Assert.True(IsViewOpen(MT_Menu) && !IsViewOpen(MT_Guidance));
    }

    [Fact]
    public void The_later_steps_resume_from_the_counter_and_lead_to_the_end()
    {
        ResumeAt(3);
        Headless.Choose("Page/Start");
        Headless.Seconds(3);
        Headless.Choose("Step0/OkButton");
        Headless.Seconds(14);
        Headless.Choose("ViewMotorAddress/TopBar/Close", Confirm);
        // The motors are done, so 4 is stored already, while the wizard still shows page 3 until
        // its button is clicked.
        Assert.Equal((3, 4), (Page, Counter));

        // The armor view is opened and closed once with nothing done in it, which needs no
        // confirmation; the second start is the one that is carried through.
        Headless.Choose("Page/Start", "ViewArmorAddress/TopBar/Close", "Page/Start");
        Headless.Seconds(13);
        Headless.Choose("RightBar/FinishButton");
        Assert.Equal((5, 5), (Page, Counter));
        Headless.Choose("ViewGuidance/TopBar/Close");   // nothing is left that would have to be asked
        Assert.True(IsViewOpen(MT_Menu));
    }

    [Fact]
    public void A_link_lost_in_a_later_step_ends_the_wizard_and_keeps_the_counter()
    {
        ResumeAt(4);
        Headless.Choose("Page/Start");
        // The armor view is open at this moment, so confirming the prompt has to close that view
        // along with the wizard. The step was not finished, and the counter therefore stays at 4.
        App.Robot.Drop();
        Headless.Seconds(1);
        Headless.Choose(Confirm);
        Assert.Equal((true, false, 4), (IsViewOpen(MT_Menu), IsViewOpen(MT_ArmorAddress), Counter));
    }

    [Fact]
    public void A_link_that_comes_back_in_a_later_step_takes_the_prompt_away_and_the_wizard_goes_on()
    {
        ResumeAt(3);
        App.Robot.Drop();
        Headless.Seconds(1);
        Assert.True(IsViewOpen(MT_InfoShow));
        App.Robot.Restore();
        Headless.Seconds(1);
        Assert.False(IsViewOpen(MT_InfoShow));
        Headless.Choose("Page/Start");
        Assert.True(IsViewOpen(MT_MotorAddress));

        // Assert.Single also fails when two prompts lie on each other, so each check proves that
        // the new prompt replaced the old one.
        string Prompt() => Assert.Single(Scene.All<ViewInfoShow>()).Message;
        App.Robot.Drop();
        Headless.Seconds(1);
        Assert.Equal(TextOf("guidance_disconnect_info"), Prompt());
        App.Robot.Restore();
        Headless.Seconds(1);
        // Unlike on the wizard's own page, the returning link doesn't simply remove the prompt
        // here: the motor view is closed and another text tells of it.
        Assert.Equal((TextOf("motor_address_disconnect_info"), false), (Prompt(), IsViewOpen(MT_MotorAddress)));
    }

    [Fact]
    public void A_robot_that_lacks_a_motor_is_led_on_to_it_and_any_step_can_be_closed()
    {
        // The list has to be pushed before signing in, so that it is there when the wizard looks
        // for missing motors. With it the wizard stops at step 3 instead of giving way to the
        // menu.
        App.Robot.Push(ZylKeys.ZylVyrmekSystemWorkingDevices, """{"list":[256,260,768,778,788,789,790]}""");
        Headless.SignIn();
        Headless.Seconds(6);
        Assert.Equal((GuidancePage.Motors, 3), (Page, Counter));
        Headless.Choose("ViewGuidance/TopBar/Close", Confirm);
        Headless.Seconds(2);
        Assert.True(IsViewOpen(MT_Menu) && !IsViewOpen(MT_Guidance));
    }

    [Fact]
    public void A_robot_that_was_first_linked_in_the_wizard_is_compared_after_it()
    {
        App.Robot.Get<Wheelhouse.Virtual.FirmwareModule>().Flash("00.05.0400");
        App.Robot.Drop();
        Headless.SignIn();
        App.Robot.Restore();
        Headless.Seconds(4);
        // Four seconds after the link returned the wizard still runs, so the comparison stands at
        // 0 although the robot is connected. After nine seconds the wizard is over and the prompt
        // about the version shows.
        Assert.Equal((true, 0), (ControllerFactory.Current.IsConnect, GlobeValue.VersionComparison));
        Headless.Seconds(5);
        Assert.Equal(TextOf("version_comparison_info2"), Headless.Text("InfoShowNode/Card/Short/ContentText"));
        App.Robot.Drop();
        Headless.Seconds(1);
        Assert.False(IsViewOpen(MT_InfoShow));
    }

    [Fact]
    public void Questions_wait_for_the_menu_and_come_alone()
    {
        App.Robot.Drop();
        AgreeAndEnter();
        Headless.Seconds(5);
        Assert.True(IsViewOpen(MT_Guidance) && !IsViewOpen(MT_Questionnaire));
        App.Robot.Restore();
        Headless.Seconds(9);
        Headless.Tap(Key.Return);   // the menu's tip
        Headless.Choose("Top/Icons/Setting");
        Headless.Seconds(1.5f);
        // The same 1.5 seconds that bring the questions in the menu must not bring them over the
        // settings.
        Assert.False(IsViewOpen(MT_Questionnaire));
        Headless.Choose("ViewSetting/Back");
        Headless.Seconds(1.5f);
        Headless.Tap(Key.Return);
        Assert.True(IsViewOpen(MT_Menu) && Headless.Find("ViewQuestionnaire/ContentPanel/Step2").Shown);
    }

    /// <summary>
    /// Closing the tip stays in the menu, where the questions follow. Entering the cockpit drops
    /// them, and the flag is the expected state of the questionnaire at the end.
    /// </summary>
    [Theory]
    [InlineData("TutorialViewEnterMenu/TipPanel/Close", true)]
    [InlineData("ButtonEnterSinglePlayer", false)]
    public void The_questions_wait_for_the_wizards_spinner_and_the_menus_tip_and_follow_into_no_cockpit(string click, bool asked)
    {
        AgreeAndEnter();
        Headless.Seconds(7);
        Assert.True(IsViewOpen(MT_Tutorial));
        Headless.Click(click);
        Assert.DoesNotContain(Log, line => line.Contains("[ViewQuestionnaire]"));
        Headless.Seconds(5);
        if (!asked) Headless.Tap(Key.Return);   // the cockpit's tip
        Headless.Seconds(2);
        Assert.Equal((false, asked), (IsViewOpen(MT_Tutorial), IsViewOpen(MT_Questionnaire)));
    }

    /// <summary>
    /// Clicks through the privacy policy, its confirmation and the entry without an account. It has
    /// to come first in a test, while the policy is still to be accepted.
    /// </summary>
    void AgreeAndEnter()
    {
        Headless.Seconds(3);
        Headless.Choose("ViewPrivacyPolicy/Card/Panel/OKButton", Confirm, "WithoutAccountButton");
        Headless.Seconds(3);
    }
}
