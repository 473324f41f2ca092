/*
 * Feeds lists of seen markers to the overlay by event and checks which boxes show, where they
 * stand and how they fade. A box goes from Detected over Mirage to Lost when reports stop naming
 * its marker, while a box placed by SetPose runs on a time limit of its own. The constructor opens
 * the overlay over the menu, so each test begins with it ready and without reports. Waits of 0.45
 * and then 0.1 seconds look at a box just before and just after the half second is over.
 */
using System.Numerics;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Cockpit;
using Wheelhouse.Frame;
using static Wheelhouse.Cockpit.Marker_Status;
using static Wheelhouse.Frame.CommonEventID;

namespace App.Tests.Cockpit;

/// <summary>The overlays over the menu, where nobody passes on the robot's own reports.</summary>
public sealed class MarkerBoxTests : Connection.LinkedTest
{
    readonly Node overlay;

    public MarkerBoxTests()
    {
        overlay = Scene.Open("MarkerPanel", UIViewRoot.Instance!.Node);
        Headless.Seconds(0.2f);
    }

    /// <summary>
    /// Info holds the id in its low 16 bits and the distance above them: id 20 at 150 is 20 + 150 *
    /// 65536 = 9830420. An id above 65535 would spill into the distance.
    /// </summary>
    internal static ZylVisionRect Marker(int id, float x = 0.5f, float y = 0.5f, int distance = 150) =>
        new() { X = x, Y = y, Width = 0.1f, Height = 0.2f, Info = id + (distance << 16) };

    /// <summary>
    /// Without arguments this sends an empty list, which means that no marker is seen any more.
    /// </summary>
    static void Report(params ZylVisionRect[] markers) => EventMachine.SendEvent(Event_UIView_DrawMarkerRect, markers.ToList());

    VisionRectMarker Box(int id) => overlay.Get<VisionRectMarker>($"Rect{id}");

    [Fact]
    public void A_box_shows_at_once_fades_in_half_a_second_and_comes_back_whole()
    {
        // Of the three ids only 20 gets a box; 46 and 65535 must be passed over without an error.
        Report(Marker(20, 0.75f, 0.25f), Marker(46), Marker(65535));
        var box = Assert.Single(overlay.GetAll<VisionRectMarker>(hidden: false));
        // Places count from the middle of a 1920 x 1080 picture with y upwards: (0.75 - 0.5) *
        // 1920 = 480 and (0.5 - 0.25) * 1080 = 270. The size is 0.1 * 1920 by 0.2 * 1080.
        Assert.Equal((20, Detected, new Vector2(480, 270), new Vector2(192, 216)), (box.MarkerID, box.Status, box.Node.Pos, box.Node.Size));
        Assert.Equal("150cm", Headless.Text("Rect20/Marker/Distance"));

        Report();
        Headless.Seconds(0.25f);
        Report();   // doesn't begin the fade anew
        Assert.Equal(0.5f, box.Node.Get<CanvasGroup>()!.Alpha, 0.01f);
        Report(Marker(20));
        // A whole second is longer than the fade, so a fade that the new report had failed to stop
        // would have hidden the box by now.
        Headless.Seconds(1);
        Assert.Equal((Detected, 1), (box.Status, box.Node.Get<CanvasGroup>()!.Alpha));

        Report();
        Headless.Seconds(0.45f);
        Assert.Equal(Mirage, box.Status);
        Headless.Seconds(0.1f);
        Assert.Equal((Lost, false), (box.Status, box.Node.Shown));

        // A pose ends the fade, too
        Report(Marker(20));
        Report();
        Headless.Seconds(0.25f);
        box.SetPose(default, new(0.1f), VisionDrawType.Marker, new(1000));
        // This is 0.65 seconds after the empty report, when the fade would be over, but only 0.4
        // after the pose, whose own half second still runs.
        Headless.Seconds(0.4f);
        Assert.Equal((true, 1), (box.Node.Shown, box.Node.Get<CanvasGroup>()!.Alpha));
    }

    [Fact]
    public void The_overlay_follows_the_link_and_drops_its_boxes_when_hidden_or_turning_fast()
    {
        Assert.EndsWith("32}", Told("ZylVisionDetectionEnable")[^1]);
        Report(Marker(11));
        Robot.Drop();
        Headless.Seconds(0.1f);
        // Losing the link starts the same fade as an empty report.
        Assert.Equal(Mirage, Box(11).Status);
        Robot.Restore();
        Headless.Seconds(2);
        Assert.EndsWith("32}", Told("ZylVisionDetectionEnable")[^1]);

        (float, float, Marker_Status)[] turns = [(-6, 0, Lost), (5, 8, Detected), (0, 9, Lost), (0, 0, Detected)];
        // Each axis has its own limit and the sign doesn't matter: a yaw of 5 with a pitch of 8
        // passes, while a yaw of -6 or a pitch of 9 alone drops the box. The last row shows that
        // it returns once the turning stops.
        foreach (var (yaw, pitch, expected) in turns)
        {
            // The speeds must be known before the report, since they decide whether it is drawn.
            overlay.Get<VisionDetectionMarker>()!.OnRobotGimbalAttitude(0, 0, 0, yaw, pitch);
            Report(Marker(11));
            Assert.Equal(expected, Box(11).Status);
        }
        overlay.Active = false;
        Report(Marker(11));
        Assert.Equal(Lost, Box(11).Status);
    }

    [Fact]
    public void Posed_boxes_glide_to_their_place_and_hide_after_half_a_second()
    {
        var debug = Scene.Open("MarkerDebugPanel", overlay.Parent);
        var test = Scene.Open("VisionTest", overlay.Parent)["Rect"];
        Headless.Run();
        // One marker more than the panel shows: 41 go in and 40 boxes are expected.
        EventMachine.SendEvent(Event_UIView_MarkerDebugrect, Enumerable.Repeat(Marker(99, 0.75f), 41).ToList());
        Box(12).Node.Active = true;
        Box(12).SetInfo(80);
        Box(12).SetPose(default, new(0.1f), VisionDrawType.Marker, new(1000));
        Headless.Seconds(0.45f);

        var boxes = debug.GetAll<MarkerDebugRect>(hidden: false).Select(box => box.Node).ToArray();
        Assert.Equal((40, "99", "150 cm"), (boxes.Length, boxes[0].Get<Text>("Rect/IDText").Value, boxes[0].Get<Text>("TargetText").Value));
        Assert.Equal(new Vector2(480, 0), Vector2.Round(boxes[0].Pos));
        Assert.Equal((new Vector2(110), "80cm"), (Vector2.Round(Box(12).Node.Size), Headless.Text("Rect12/Marker/Distance")));

        Headless.Seconds(0.1f);
        // Both boxes must be gone, 0.55 seconds after they were placed.
        Assert.False(boxes[0].Shown || Box(12).Node.Shown);
        // The rectangle of VisionTest isn't bound to a report and stays.
        Assert.Equal((true, new Vector2(192, 54), new Vector2(288, 432)), (test.Shown, Vector2.Round(test.Pos), Vector2.Round(test.Size)));
    }
}
