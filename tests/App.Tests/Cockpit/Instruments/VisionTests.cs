/*
 * Follows things seen in the picture from the report to the boxes drawn around them. VisionTracker
 * gives each thing a number by comparing it with the last report, and the panel moves, reuses and
 * hides its boxes accordingly. See hands over one report and lets time pass; Boxes then lists what
 * is visible. Places in reports are parts of the picture, while boxes are measured from its middle
 * in a picture of 1920 x 1080.
 */
using System.Numerics;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Cockpit;
using Wheelhouse.Frame;
using static Wheelhouse.Cockpit.VisionDrawType;

namespace App.Tests.Cockpit;

public sealed class VisionTests : CockpitTest
{
    VisionRect[] Boxes => [.. Headless.Find("Vision").GetAll<VisionRect>(hidden: false)];

    /// <summary>
    /// Info carries only the type here, which picks the look of the box.
    /// </summary>
    static ZylVisionRect Thing(float x, float y = 0.5f, VisionDrawType type = HeadAndShoulder, float height = 0.4f) =>
        new() { X = x, Y = y, Width = 0.2f, Height = height, Info = (int)type };

    void See(float seconds, params ZylVisionRect[] things)
    {
        VisionDetection.Draw([.. things]);
        Headless.Seconds(seconds);
    }

    [Fact]
    public void A_thing_keeps_its_number_while_it_shares_more_than_half_with_where_it_was()
    {
        var tracker = new VisionTracker();
        string Numbers(params ZylVisionRect[] things) => string.Join(' ', tracker.OnSortRect(things).Select(thing => thing.mID));
        Assert.Equal("0 1", Numbers(Thing(0.2f), Thing(0.7f)));
        // The share is what both cover divided by what either covers. Things are 0.2 wide: moved
        // by 0.06 they share 0.14 / 0.26 = 0.54 and keep number 1, moved by 0.07 only 0.13 / 0.27
        // = 0.48, which makes a new number.
        Assert.Equal("1 2", Numbers(Thing(0.76f), Thing(0.27f)));
        // Two things may both match the same earlier one and then carry the same number.
        Assert.Equal("1 1 3", Numbers(Thing(0.75f), Thing(0.77f), Thing(0.57f, 1)));
        Assert.Equal("4", Numbers(Thing(0.1f, height: 0)));
        // Things without height cover no area, and the number stays even from 0.1 to 0.9.
        Assert.Equal("4", Numbers(Thing(0.9f, height: 0)));
    }

    [Fact]
    public void A_box_glides_after_its_thing_takes_its_look_and_goes_half_a_second_after_the_last_report()
    {
        See(0.4f, Thing(0.5f));
        var box = Assert.Single(Boxes).Node;
        Assert.Equal((default, new Vector2(384, 432)), (box.Pos, Vector2.Round(box.Size)));

        See(1 / 60f, Thing(0.55f, type: Follow_2));
        // One frame goes a third of the way: 32 of 96 and 36 of 108.
        Assert.Equal(new Vector2(32, 36), Vector2.Round(box.Pos));
        Headless.Seconds(0.45f);
        // Follow_2 makes the box square with the thing's width, 384, and raises it by 108, a
        // quarter of the thing's height.
        Assert.Equal((new Vector2(96, 108), new Vector2(384)), (Vector2.Round(box.Pos), Vector2.Round(box.Size)));
        Assert.Equal("Follow_2", Assert.Single(box.GetAll<AimMark>(hidden: false)).Node.Name);
        Headless.Seconds(0.1f);
        Assert.Empty(Boxes);
    }

    [Fact]
    public void Boxes_are_used_again_also_after_reports_that_came_while_nothing_was_shown()
    {
        See(0.1f, Thing(0.2f), Thing(0.5f));
        var first = Boxes;
        See(0.1f, Thing(0.8f), Thing(0.2f, 0.1f));
        // Neither thing overlaps one from before, so both have new numbers, yet the same boxes
        // serve them in the same order.
        Assert.Equal(first, Boxes);
        // A report without things clears the boxes at once, without the half second that silence
        // gets.
        See(0);
        Assert.Empty(Boxes);

        Headless.Find("VisionPanel").Active = false;
        See(1, Thing(0.2f), Thing(0.5f), Thing(0.8f));
        Headless.Find("VisionPanel").Active = true;
        // What was reported while the panel was off must not appear when it comes back.
        Assert.Empty(Boxes);
        See(0.1f, Thing(0.2f), Thing(0.5f), Thing(0.8f));
        Assert.Equal(3, Boxes.Length);
    }

    [Fact]
    public void Taps_and_the_laser_point_count_in_parts_of_the_picture_whatever_the_window()
    {
        Scene.Resize(1024, 768);
        Headless.Run();
        (Vector2, VisionDrawType) tap = default;
        EventMachine.Register(CommonEventID.Event_UIView_Pointrect, (Vector2 place, VisionDrawType type) => tap = (place, type));
        See(0.3f, Thing(0.25f, 0.25f, Follow_1));
        // A name of its own lets Press find this box.
        Boxes[0].Node.Name = "Person";
        Headless.Press("Person");
        Headless.Release();
        // The tap is told with y from the bottom, so a thing at 0.25 from the top becomes 0.75.
        Assert.Equal((new Vector2(0.25f, 0.75f), Follow_1), tap);

        var point = Headless.Find("Vision/Redpoint");
        EventMachine.SendEvent(CommonEventID.Event_RobotLaserPosition, new Vector2(0.5f, 0.25f));
        // 0.5 * 1024 = 512 and (1 - 0.25) * 768 = 576, in pixels of this window.
        Assert.Equal((true, new Vector3(512, 576, 0)), (point.Shown, Vector3.Round(point.WorldPosition)));
        // A place of (-1, -1) means that there is no laser point.
        EventMachine.SendEvent(CommonEventID.Event_RobotLaserPosition, -Vector2.One);
        Assert.False(point.Shown);
    }
}
