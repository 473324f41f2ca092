/*
 * Checks the beam rule (IrShootMarker) and the bead rule (WgShootMarker) by sending marker reports
 * and shots as events and collecting the marker ids that come back as hits. See stands for one
 * vision report and Fire for one shot; both rules judge a shot by the reports around it, so their
 * order and the seconds between them decide the result.
 */
using App.Tests.Cockpit;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Cockpit;
using Wheelhouse.Frame;
using Wheelhouse.Play;
using static App.Tests.Cockpit.MarkerBoxTests;
using static Wheelhouse.Frame.CommonEventID;

namespace App.Tests.Play;

/// <summary>The two rules for hits, with reports made by hand: the robot looks for nothing.</summary>
public sealed class HitTests : CockpitTest
{
    readonly List<int> hits = [];

    public HitTests() => EventMachine.Register(IrShootMarkerEvent.IrShootMarkerEventID_ShotTarget, (int id) => hits.Add(id));

    /// <summary>
    /// Without arguments this reports an empty list, which means that nothing is in sight.
    /// </summary>
    static void See(params ZylVisionRect[] markers) => EventMachine.SendEvent(Event_UIView_DrawMarkerRect, markers.ToList());

    static void Fire() => EventMachine.SendEvent(Event_RobotFire, 1);

    [Fact]
    public void The_beam_hits_the_first_box_under_the_reticle_and_not_again_for_half_a_second()
    {
        Scene.Open("MarkerPanel", Headless.Find(Page));
        Scene.Open("IrShootMarker", Headless.Find(Page)).Active = true;
        Headless.Seconds(0.2f);
        Wheelhouse.Control.ControllerFactory.Current.SendDetectionEnable(ZylDetectionType.Off);
        Headless.Seconds(0.2f);

        // The box at 0.551 just misses the reticle, while the one at 0.54 below is still under it.
        See(Marker(11, x: 0.551f));
        Fire();
        Assert.Empty(hits);
        See(Marker(13), Marker(12, x: 0.54f));
        Assert.Equal((true, false), (Headless.Find("Rect12/Marker/Image").Shown, Headless.Find("Rect13/Marker/Image").Shown));
        Fire();
        // Comes at once after the first shot and must add no hit.
        Fire();
        Assert.Equal((61, "12"), (Headless.Find("Explosion").Get<Fragments>()!.Count, string.Join(' ', hits)));

        // The shots fall 0.4 and 0.55 seconds after the hit, on either side of the half second, so
        // only the second one counts.
        foreach (float seconds in (float[])[0.4f, 0.15f])
        {
            Headless.Seconds(seconds);
            See(Marker(13, x: 0.9f), Marker(12));
            Fire();
        }
        Assert.Equal([12, 12], hits);

        // Without any box no sign stays, whoever showed it
        EventMachine.SendEvent(VisionDetectionEvent.VDEvent_ShowImage, 13, true);
        See(Marker(13, x: 0.9f));
        Assert.True(Headless.Find("Rect13/Marker/Image").Shown);
        EventMachine.SendEvent(Event_UIView_DrawRectFinish, new List<VisionRectMarker>());
        Assert.False(Headless.Find("Rect13/Marker/Image").Shown);
    }

    /// <summary>
    /// A marker must vanish within a time between 2.1 and 2.4 seconds after the shot, and stay away
    /// for longer than a time between 0.25 and 0.35 seconds.
    /// </summary>
    [Theory]
    [InlineData(0.5f, 0.35f, true)]
    [InlineData(0.5f, 0.25f, false)]
    [InlineData(2.1f, 1, true)]
    [InlineData(2.4f, 1, false)]
    public void A_bead_hits_the_nearest_marker_if_that_vanishes_soon_and_for_long_enough(float stays, float gone, bool hit)
    {
        // Moves the aim to the right, where marker 12 stands at x 0.7, so that it and not marker
        // 11 is the nearest.
        Push(ZylKeys.ZylVyrmekSystemSightBeadPosition,
            new ZylSightBeadPositionParamValue { zoomOutSightBeadPositionX = 7000, zoomOutSightBeadPositionY = 5000 }.Encode());
        Headless.Find(Page).AddChild("Beads").Add<WgShootMarker>();
        Headless.Seconds(0.1f);
        // A shot with no marker in sight must not lead to a hit later.
        Fire();
        See(Marker(11), Marker(12, x: 0.7f));
        Fire();
        Headless.Seconds(stays);
        See();
        Headless.Seconds(gone);
        See(Marker(12));
        Headless.Seconds(3);
        Assert.Equal(hit ? [12] : [], hits);
    }

    [Fact]
    public void The_steady_rule_gives_up_at_the_first_sight_of_its_marker()
    {
        var beads = Headless.Find(Page).AddChild("Beads").Add<WgShootMarker>();
        // Runs two checks side by side without a shot. Marker 11 is seen for one frame and its
        // check ends for good, though it vanishes again; the check for 12 goes on and reports its
        // hit.
        beads.Run(beads.CheckSteadyDown(11));
        beads.Run(beads.CheckSteadyDown(12));
        Headless.Seconds(0.2f);
        See(Marker(11));
        Headless.Run();
        See();
        Headless.Seconds(1);
        Assert.Equal([12], hits);
    }
}
