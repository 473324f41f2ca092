/*
 * Checks how reports of the robot become rows of messages and red parts on the device page, and
 * how a message code finds its text. Push delivers fault codes and the list of working devices;
 * Rows and Red then read the result from the open page. The tests of the codes use MessageEntity
 * and MessageTable directly. The last one goes through the fault texts of a language and measures
 * them in a real toast.
 */
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.Settings;
using Wheelhouse.World;
using static Wheelhouse.Bridge.ZylKeys;

namespace App.Tests.Settings;

public sealed class DevicePageTests : SettingsTest
{
    /// <summary>
    /// Looked up again at each use, so it is the stage of the page as it stands now, also after a
    /// change of tabs.
    /// </summary>
    RobotStage Stage => Headless.Find("RobotShow").Get<RobotStage>()!;

    /// <summary>
    /// Lists the parts in the order of the enum's values, whatever the order of the reports.
    /// </summary>
    IEnumerable<RobotPart> Red => Enum.GetValues<RobotPart>().Where(part => Stage.Robot.MarkOf(part) is not null);

    /// <summary>
    /// Skips hidden rows, because the view keeps rows it no longer needs: further down, two are
    /// shown while three exist.
    /// </summary>
    IEnumerable<string> Rows => Headless.Find("StateInfoView").GetAll<DeviceMessageItem>().Where(row => row.Node.Shown)
        .Select(row => $"{row.Node.Get<Text>("title").Value}: {(row.Node.Get<States>()!.IsActive("error") ? "error" : "warning")}");

    [Fact]
    public void Errors_come_before_warnings_and_missing_parts_and_only_errors_and_missing_parts_are_red()
    {
        Open("Device");
        Assert.True(Shown("RobotShow/Normal"));
        // JSON has no hexadecimal numbers, so the interpolation writes the codes as decimals.
        // These four codes give only two rows; the third, for the armour, comes from the list of
        // working devices.
        Push(ZylVyrmekSystemExceptions, $$"""{"list":[{{0x03008205}},{{0x03008202}},{{0x03004001}},{{0x0300CB01}}]}""");
        Push(ZylVyrmekSystemWorkingDevices, """{"list":[260,768,778,788,789,790,791,1024,5888,6145,6147,6148,6149,6150]}""");
        Assert.Equal(["Motor, front right: error", "Battery: warning", "Armour, front: error"], Rows);
        Assert.Equal([RobotPart.FrontPlate, RobotPart.FrontRightWheel], Red);

        // The new fault arrives while another tab is open, and the page must show it on return.
        // The front plate stays red, since the device list has not changed.
        Open("System");
        Push(ZylVyrmekSystemExceptions, $$"""{"list":[{{0x0300C201}}]}""");
        Open("Device");
        Assert.Equal([RobotPart.FrontPlate, RobotPart.Battery], Red);
        Assert.Equal((2, 3), (Rows.Count(), Headless.Find("StateInfoView/Viewport/Content").Children.Count));

        Robot.Drop();
        Headless.Run(3);
        Assert.False(Rows.Any() || Red.Any() || Shown("RobotShow/Normal"));
    }

    [Fact]
    public void A_drag_turns_the_robot_which_then_rests_before_it_turns_on()
    {
        Open("Device");
        float before = Stage.Turn;
        Headless.Press("RobotShow");
        // Divided by the canvas unit, so that the expected turn of 30 does not depend on the scale
        // of the canvas.
        Headless.Move(0, new System.Numerics.Vector2(30, 0) / Headless.Find("RobotShow").Canvas!.Unit);
        Headless.Release();
        // Just under two seconds after the drag the robot must still rest. Five seconds later it
        // has turned on by about 10.
        Headless.Seconds(1.9f);
        Assert.InRange(Stage.Turn - before, -30, -29);
        Headless.Seconds(5);
        Assert.InRange(Stage.Turn - before, -21, -19);
    }

    [Fact]
    public void Codes_take_the_text_of_the_last_range_that_holds_them_or_the_unknown_one()
    {
        var unknown = new MessageEntity(unchecked((int)0x8100C005));
        // The upper 16 bits are the module, 0x8100. Of the lower half, 0xC005, the top two bits
        // give type 3 and the low end gives code 5.
        Assert.Equal((0x8100, 3, 5), (unknown.ModuleId, unknown.MessageType, unknown.MessageCode));
        Assert.StartsWith("[#5]The robot reports 0x8100C005.", unknown.Description);
        // The text is that of the range's first code, 0x0300CB00, but the number shown stays the
        // message's own 7.
        Assert.Equal($"[#7]{TextOf("exception_0x0300CB00")}", new MessageEntity(0x0300CE07).Description);
        Assert.All(Enum.GetValues<ZylRobotDeviceType>(), device => Assert.DoesNotContain("key:", MessageEntity.TitleOf(device)));

        const string ranges = "# two\n 0x100,1FF \r\n\n180, 0x1FF\n";
        // 0x17F lies only in the first range and gives 0x100. 0x190 lies in both, and the last one
        // wins with 0x180. 0x200 lies in none and comes back unchanged.
        Assert.Equal([0x100, 0x180, 0x200], ((int[])[0x17F, 0x190, 0x200]).Select(MessageTable.Parse(ranges).TextCodeOf));
        ExpectErrors("format error in MessageTable");
        // One malformed line voids the whole table: 0x190 now comes back as itself, not as 0x180.
        foreach (string bad in (string[])["1,2,3", "1,x"]) Assert.Equal(0x190, MessageTable.Parse(ranges + bad).TextCodeOf(0x190));
    }

    [Theory]
    [MemberData(nameof(Frame.TextTests.All), MemberType = typeof(Frame.TextTests))]
    public void The_message_of_a_fault_takes_two_lines_at_most(ZylLanguageType language)
    {
        Languages.SetCurrentLanguageType(language);
        var toast = Scene.Open("ToastMessageObj", UIViewRoot.Instance!.Node).Get<ToastMessage>()!;
        var text = toast.Node.Get<Text>("Pill/Text");
        toast.Rise("A\nB", ToastIconType.Warning);
        // The height of a text with exactly two lines is the limit for the others.
        float most = text.WantedHeight(1000);
        // Only the codes are taken from the English file; MessageEntity supplies the text in the
        // language under test. A failure lists the texts that are too long.
        string[] tooLong = [.. CSVTool.GetDataList(File.ReadAllText(Path.Combine(Common.GetStreamingAssetsPath, "i18n", "en.csv")))
            .Select(row => row[0].Replace('-', '_')).Where(key => key.StartsWith("exception_0x", StringComparison.Ordinal))
            .Select(key => new MessageEntity(Convert.ToInt32(key["exception_".Length..], 16)).Description)
            .Where(description =>
            {
                toast.Rise(description, ToastIconType.Warning);
                return text.WantedHeight(toast.Node.Get<Fit>("Pill/Text").MaxWidth) > most;
            })];
        Assert.Empty(tooLong);
    }
}
