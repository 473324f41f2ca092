/*
 * Checks settings that answer to the robot or the player: the spoken language, the controller in
 * use, the camera's clock and the consent to count usage. The tests write to UserSettings or push
 * values as the robot would, then read the setting back or look at what the robot was told and
 * what was logged. Where a link or a view has to come or go, frames must pass through
 * Headless.Seconds before the next step, and the controller tests depend on that order.
 */
using App.Tests.Connection;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;

namespace App.Tests.Settings;

public sealed class SystemSettingTests : LinkedTest
{
    static ControllerType Controller => UserSettings.Controller.Value;

    /// <summary>
    /// Case matters: "cn" gives Chinese, while "CN" ends at English, as do the number 12 and the
    /// empty text.
    /// </summary>
    [Theory]
    [InlineData("EN", ZylLanguageType.en), InlineData("cn", ZylLanguageType.zh), InlineData("jp", ZylLanguageType.ja)]
    [InlineData("3", ZylLanguageType.zhHant), InlineData("CN", ZylLanguageType.en), InlineData("12", ZylLanguageType.en)]
    [InlineData("", ZylLanguageType.en), InlineData("de", ZylLanguageType.de)]
    public void The_stored_language_is_spoken(string stored, ZylLanguageType language)
    {
        UserSettings.Language.Value = stored;
        // Written out before the start, so that the language comes from the stored setting.
        SettingManager.SaveSettingToXML();
        StartLinked();
        Assert.Equal(language, Languages.CurrentLanguageType);
    }

    [Fact]
    public void The_robots_gamepad_takes_over_while_it_is_there()
    {
        Assert.Equal(ControllerType.CT_MouseKeyboard, Controller);
        // This 25 reaches the robot as the yaw of 0.5 below. Pitch isn't touched here and is told
        // as 0.8.
        UserSettings.GimbalYawSensitivity[ControllerType.CT_GamepPad].Value = 25;
        Push(ZylVyrmekGamePadConnection, "true");
        Assert.Equal(ControllerType.CT_GamepPad, Controller);
        Assert.Equal(["Event_GamePadIsConnect True"], Said("Event_GamePadIsConnect"));
        Assert.Equal(
            ["""ZylVyrmekGamePadCtrlSensitivityYaw {"value":0.5}""", """ZylVyrmekGamePadCtrlSensitivityPitch {"value":0.8}"""], Told());

        // A second "true" with no "false" in between is no arrival, so a choice made by hand in
        // the meantime stays.
        UserSettings.Controller.Value = ControllerType.CT_Touchscreen;
        Push(ZylVyrmekGamePadConnection, "true");   // as when another page begins to listen
        Assert.Equal(ControllerType.CT_Touchscreen, Controller);

        // The loss of the gamepad falls back to mouse and keyboard only from the gamepad itself;
        // the joystick chosen next outlasts the same message.
        UserSettings.Controller.Value = ControllerType.CT_GamepPad;
        Push(ZylVyrmekGamePadConnection, "false");
        Assert.Equal(ControllerType.CT_MouseKeyboard, Controller);
        UserSettings.Controller.Value = ControllerType.CT_BluetoothJoystick;
        Push(ZylVyrmekGamePadConnection, "false");
        Assert.Equal(ControllerType.CT_BluetoothJoystick, Controller);
    }

    [Theory]
    [InlineData(ControllerType.CT_MouseKeyboard), InlineData(ControllerType.CT_GamepPad)]
    public void A_lost_link_leaves_the_choice_beside_the_robots_gamepad_and_a_new_gamepad_takes_over(ControllerType choice)
    {
        Push(ZylVyrmekGamePadConnection, "true");
        UserSettings.Controller.Value = choice;
        Robot.Drop();
        Headless.Seconds(0.6f);
        Robot.Restore();
        Headless.Seconds(1);
        Assert.Equal(choice, Controller);
        // Now the gamepad leaves while the link stands, and two seconds pass before the link
        // drops. The "true" after the next link is therefore a new arrival and overrides either
        // choice.
        Push(ZylVyrmekGamePadConnection, "false");
        Headless.Seconds(2);
        Robot.Drop();   // which takes no gamepad along this time
        Headless.Seconds(0.6f);
        Robot.Restore();
        Headless.Seconds(1);
        Push(ZylVyrmekGamePadConnection, "true");
        Assert.Equal(ControllerType.CT_GamepPad, Controller);
    }

    [Fact]
    public void A_gamepad_that_is_back_with_the_link_leaves_the_choice_and_one_that_comes_later_takes_over()
    {
        Push(ZylVyrmekGamePadConnection, "true");
        UserSettings.Controller.Value = ControllerType.CT_MouseKeyboard;
        Lose();
        // The gamepad is back before the link is, so it counts as the one that was there, although
        // a "false" came first.
        Push(ZylVyrmekGamePadConnection, "true");
        Robot.Restore();
        Headless.Seconds(2);
        Assert.Equal(ControllerType.CT_MouseKeyboard, Controller);

        Lose();
        // This time the link has been back for two seconds before the gamepad shows up, which
        // makes it a new one.
        Robot.Restore();
        Headless.Seconds(2);
        Push(ZylVyrmekGamePadConnection, "true");
        Assert.Equal(ControllerType.CT_GamepPad, Controller);

        void Lose()
        {
            Push(ZylVyrmekGamePadConnection, "false");   // a robot may tell this before the link's loss
            Robot.Drop();
            Headless.Seconds(5);
        }
    }

    [Fact]
    public void A_camera_without_the_time_gets_it()
    {
        Push(ZylCameraIsTimeSynced, "true");
        Assert.Empty(Told());
        Push(ZylCameraIsTimeSynced, "false");
        Assert.Equal(["""ZylCameraDate {"year":2026,"month":5,"day":16,"hour":12,"minute":0,"second":4}"""], Told());
    }

    [Fact]
    public void Whether_usage_is_counted_is_asked_until_it_is_answered()
    {
        int Joins() => Log.Count(line => line.Contains("[qx_app_join_product_improve]"));
        EventMachine.SendEvent(CommonEventID.Event_PrivicayRequest);
        Assert.Equal(1, StatisticManager.GetStatisticValue(StatisticType.PrivacyRequest));
        Headless.Seconds(0.5f);
        Headless.Click("OKButton");
        Headless.Seconds(0.5f);
        Assert.Equal(1, Joins());
        EventMachine.SendEvent(CommonEventID.Event_PrivicayRequest);
        Assert.False(UIViewRoot.ViewIsExist(ModuleType.MT_InfoShow));

        StartLinked();
        Assert.True(UserSettings.ProductImprove.Value);
        // Setting true while it is true adds no join, and neither does false; only the step from
        // false to true does.
        foreach (bool on in new[] { true, false, true }) UserSettings.ProductImprove.Value = on;
        Assert.Equal(2, Joins());   // at the start, and when it was switched on again
    }
}
