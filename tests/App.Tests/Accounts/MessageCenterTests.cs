/*
 * Checks how fault codes and missing modules reach the user: as toasts, as the resident message
 * and as rows in the message drawer. Report and Push play the robot's messages, and the tests read
 * the results from Toast, the bus and the drawer's nodes. Each report is the full list of present
 * faults, so a code left out has ended. The last two tests let the virtual robot raise its own
 * faults and watch which country it is told.
 */
using App.Tests.Connection;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.Services;
using static Wheelhouse.Bridge.ZylKeys;

namespace App.Tests.Accounts;

public sealed class MessageCenterTests : LinkedTest
{
    const int Tipped = 0x03008001, Unknown = 0x0400C012;
    /// <summary>
    /// The full set but for 6146 and 6150, which the tests add or leave out.
    /// </summary>
    const string Modules = "256,260,768,778,788,789,790,791,1024,5888,5889,6145,6147,6148,6149";

    static bool IsResident => Toast.GetCurrentResidentMessage == "exception_resident_error_msg";

    /// <summary>
    /// With no codes it sends an empty list, which ends all the faults reported before.
    /// </summary>
    void Report(params int[] codes) => Push(ZylVyrmekSystemExceptions, $$"""{"list":[{{string.Join(',', codes)}}]}""");

    /// <summary>
    /// One string for each row, its texts joined by bars: the module, "Now" or a time, then the
    /// message.
    /// </summary>
    string[] Rows() => [.. Headless.Find("ViewMessageCenter/Content/List/Viewport/Content").Children
        .Select(row => string.Join('|', row.GetAll<Text>().Select(text => text.Value)))];

    [Fact]
    public void A_code_is_shown_once_for_as_long_as_it_is_reported_unless_it_is_unwanted()
    {
        List<string> toasts = [];
        // Four characters keep just the number of the message, as in "[#1]".
        Toast.ToastAction = (text, sheme) => toasts.Add($"{sheme} {text[..4]}");
        Report(Tipped);
        Report(Tipped, 0x0100C005, 0x01040007);
        Report();
        // While the code is on the blacklist its report passes silently. The same event without a
        // list, below, empties the blacklist.
        EventMachine.SendEvent(CommonEventID.Event_MessageCenterBlackList, new List<int> { Tipped });
        Report(Tipped);
        EventMachine.SendEvent(CommonEventID.Event_MessageCenterBlackList);
        GlobeValue.IsInGuidanceState = true;
        Report(0x01044001);
        GlobeValue.IsInGuidanceState = false;
        Report(0x01044001, Tipped);
        Assert.Equal(["Warning [#1]", "Warning [#1]"], toasts);
        // Tipped is told twice: not again while it lasts or is blacklisted, but anew at the end.
        // 0x0100C005 is never told, and the two other codes are told without a toast.
        Assert.Equal([Tipped, 0x01040007, 0x01044001, Tipped], Said("Event_Exception").Select(line => int.Parse(line.Split(' ')[1])));
    }

    [Fact]
    public void A_fault_that_began_while_it_was_kept_quiet_is_shown_if_it_lasts()
    {
        EventMachine.SendEvent(CommonEventID.Event_MessageCenterBlackList, new List<int> { Unknown });
        Report(Unknown);
        Assert.False(IsResident);
        // No new report is sent here; lifting the blacklist alone must bring the lasting fault up.
        EventMachine.SendEvent(CommonEventID.Event_MessageCenterBlackList);
        Assert.True(IsResident);
        Report();

        GlobeValue.IsInGuidanceState = true;
        Report(Unknown);
        Assert.False(IsResident);
        GlobeValue.IsInGuidanceState = false;
        // After the guidance it is entering a state that has the lasting fault shown, again
        // without a new report.
        EventMachine.SendEvent(CommonEventID.Event_Logic_StateEnter, "StateMenu");
        Assert.True(IsResident);
    }

    [Fact]
    public void The_resident_message_stays_while_there_is_an_error_or_too_few_modules_and_the_drawer_tells_why()
    {
        CommonEvents.OpenView(ModuleType.MT_Setting);
        Headless.Seconds(1);
        Headless.Click("messageButton");
        Assert.Empty(Rows());
        // Of the three codes only Unknown gets a row, as Single below demands.
        Report(Unknown, 0x0100C005, 0x01040007);
        Push(ZylVyrmekSystemWorkingDevices, $$"""{"list":[{{Modules}},6146,6150]}""");
        Assert.True(IsResident);
        Assert.Matches(@"^Gimbal\|Now\|\[#18\] .*0x0400C012", Rows().Single());
        // The ended fault keeps its row, but the time replaces "Now".
        Report();
        Assert.False(IsResident);
        Assert.Matches(@"^Gimbal\|\d\d:\d\d\|", Rows().Single());

        // Now 6146 and 6150 are both missing, which gives two present rows and the resident
        // message without any fault code.
        Push(ZylVyrmekSystemWorkingDevices, $$"""{"list":[{{Modules}}]}""");
        Report();
        Assert.Equal((true, 2), (IsResident, Rows().Count(row => row.Contains("|Now|"))));
        // With only 6146 missing, one row still says "Now", but the resident message goes.
        Push(ZylVyrmekSystemWorkingDevices, $$"""{"list":[{{Modules}},6150]}""");
        Assert.Equal((false, 1), (IsResident, Rows().Count(row => row.Contains("|Now|"))));
        Report(Unknown);
        // Without the link nothing counts as present, neither the reported fault nor the missing
        // module.
        Robot.Drop();
        Headless.Seconds(1);
        Assert.Equal((false, 0), (IsResident, Rows().Count(row => row.Contains("|Now|"))));

        // Escape closes just the drawer; the settings it was opened from stay.
        Headless.Tap(Key.Escape);
        Assert.Equal((false, true), (IsViewOpen(ModuleType.MT_MessageCenter), IsViewOpen(ModuleType.MT_Setting)));
    }

    [Fact]
    public void The_robot_tells_by_itself_that_it_has_tipped_over_and_that_its_card_was_formatted()
    {
        // Fetched once and read throughout, so the test relies on this list being updated in
        // place.
        var faults = ControllerFactory.Current.GetWorkingDeviceMessageList();
        Robot.Body.Node.WorldRotation = Node.Turned(180, 0);
        Robot.Body.Node.WorldPosition += new System.Numerics.Vector3(0, 0.4f, 0);
        Headless.Seconds(4);
        Assert.Equal([Tipped], faults);
        ZylCommandController.Instance.performAction(ZylCameraFormatSDCard);
        Headless.Seconds(4);
        // The notice of the formatted card goes by itself: it stands alone here and is gone three
        // seconds later.
        Assert.Equal([0x01044001], faults);
        Headless.Seconds(3);
        Assert.Empty(faults);
    }

    [Fact]
    public void The_robot_is_told_its_country_and_keeps_to_the_channels_that_are_allowed_there()
    {
        string[] told = [nameof(ZylAirLinkCountryCode)];
        string Read(ZylKeys key) => ZylCommandController.Instance.GetAvailableValueForKey(key).Value!.Encode();
        void Move(string country)
        {
            // Gives the manager a country as if it had just been found, then runs two frames so
            // that it can be passed on.
            ZylCountryCodeManager.defaultManager.ForceUpdateWithString(country);
            Headless.Run(2);
        }

        // Both countries change while the link is cut, so only the last, US, may be told once it
        // is back.
        Robot.Drop();
        Headless.Run(2);
        Move("CN");
        Move("US");
        Robot.Restore();
        Headless.Seconds(1);
        Assert.Equal(["""ZylAirLinkCountryCode {"countryCode":"US","isSupport5G":true}"""], Told(told));
        Move("JP");
        Assert.Single(Told(told));
        // In Japan four channels remain, and the robot's current one, 36, is among them.
        Assert.Equal(("""{"channels":[36,40,44,48]}""", """{"value":36}"""),
            (Read(ZylWiFiLinkAvailableChannelNumbers), Read(ZylWiFiLinkCurrentChannelNumber)));
        // With this switch at 0 a change of country is no longer told to the robot.
        ZylPlayerPrefs.SetInt("WiFiCountryCodeSwitch", 0);
        Move("CN");
        Assert.Empty(Told(told));
    }
}
