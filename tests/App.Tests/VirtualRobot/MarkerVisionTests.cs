/*
 * Checks which marker boards the virtual robot's camera reads, how it reports them, and that the
 * arena's layouts suit the games. The constructor switches marker detection on. Tests then place
 * boards with SetUp or Arena.SetBoards, place the robot with Stand, and compare Ids or Markers,
 * which hold the latest report. The course test first collects the floor that the robot can reach
 * and then looks for a reading place near each board.
 */
using System.Numerics;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.World;
using static Wheelhouse.Bridge.ZylKeys;

namespace App.Tests.Virtual;

public sealed class MarkerVisionTests : VisionTest
{
    public MarkerVisionTests() => LookFor(ZylDetectionType.Marker);

    int[] Ids => [.. Markers.Select(marker => marker.GetID())];

    [Fact]
    public void The_shooting_game_begins_with_three_boards_in_view_and_the_boxes_follow_the_zoom()
    {
        Stand(2, 2, 100);
        Robot.Body.TurnGimbal(20, 50);
        Headless.Seconds(0.5f);
        SetUp(MarkerLayout.Shooting);
        Headless.Seconds(0.5f);
        Assert.Equal([11, 14, 15], Ids.Order());
        var one = Markers.Single(marker => marker.GetID() == 11);
        Assert.Equal([0.48f, 0.30f, 0.105f, 0.19f], [one.X, one.Y, one.Width, one.Height], (a, b) => Math.Abs(a - b) <= 0.01f);
        Assert.InRange(one.GetDistance(), 196, 200);

        // At this zoom the board reaches over the picture's upper edge
        Keys.SetValueForKey(ZylCameraDigitalZoomFactor, 400);
        Robot.Body.TurnGimbal(14, 0, 0.5f);
        Headless.Seconds(1);
        one = Assert.Single(Markers);
        // Y counts downwards from the top and marks the middle of the box, so Y - Height / 2 is
        // its upper edge. It is 0 because the box is cut off at the picture.
        Assert.Equal([0.49f, 0f], [one.Width, one.Y - one.Height / 2], (a, b) => Math.Abs(a - b) <= 0.01f);

        SetUp(MarkerLayout.Usual);
        Assert.Equal(ArenaPlan.Markers, Arena.Layout);
    }

    /// <summary>The board faces along z; the long cover stands at (2.35, 1.15), 1.3 wide and 0.44 high.</summary>
    [Theory]
    [InlineData("in front", 0, 5, 0.5f, 0, 2.2f, 0, true)]
    [InlineData("from behind", 0, 3, 0.5f, 0, 5, 180, true)]
    [InlineData("too far", 0, 5.4f, 0.5f, 0, 2.2f, 0, false)]
    [InlineData("65 degrees off", 0, 5, 0.5f, 1.81f, 4.15f, -65, true)]
    [InlineData("75 degrees off", 0, 5, 0.5f, 1.93f, 4.48f, -75, false)]
    [InlineData("centre beside the picture", 0, 5, 0.5f, 0, 3, 43, false)]
    [InlineData("behind cover", 2.35f, 2, 0.3f, 2.35f, 0, 0, false)]
    [InlineData("lower corners behind cover", 2.35f, 2, 0.66f, 2.35f, 0, 0, false)]
    [InlineData("above cover", 2.35f, 2, 0.85f, 2.35f, 0, 0, true)]
    public void A_board_is_read(string how, float boardX, float boardZ, float height, float x, float z, float turn, bool read)
    {
        // The rows surround the limits: a board is read at 5 - 2.2 = 2.8 m but not at 5.4 - 2.2 =
        // 3.2, and at 65 degrees off its face but not at 75. At (1.81, 4.15) the angle is
        // atan(1.81 / 0.85), about 65.
        Arena.SetBoards([new(MarkerIds.QuestionMark, boardX, boardZ, 0, height)]);
        Stand(x, z, turn);
        // The pattern is tested first and its result is compared with read, so a row with false
        // passes when the list is anything but this one board.
        Assert.True(Ids is [47] == read, how);
    }

    [Fact]
    public void Reports_come_thirty_times_a_second_nearest_first_until_vision_is_off_or_the_link_is_lost()
    {
        Arena.SetBoards([new(20, -0.4f, -1.9f, 0, 0.5f), new(8, 0.5f, -2.5f, 0, 0.5f)]);
        Headless.Run(5);
        Reports = 0;
        Headless.Seconds(1);
        // With 60 frames a second, this is a report in every second frame.
        Assert.Equal(30, Reports);
        // The board set second comes first, so the order goes by distance and not by the layout.
        Assert.Equal([8, 20], Ids);

        foreach (var end in (Action[])[() => LookFor(ZylDetectionType.Off), Reconnect])
        {
            // Switched on again for each case, since the one before has left it off. After either
            // end the reports must cease and the last markers must be gone.
            LookFor(ZylDetectionType.Marker);
            end();
            Reports = 0;
            Headless.Seconds(1);
            Assert.Equal((0, 0), (Reports, Markers.Count));
        }

        void Reconnect()
        {
            Robot.Drop();
            Robot.Restore();
            Headless.Run(2);
        }
    }

    [Theory]
    [InlineData(ZylGunType.WaterGun, true)]
    [InlineData(ZylGunType.Infrared, false)]
    public void A_bead_tips_a_board_over_for_two_seconds_and_the_beam_does_not(ZylGunType gun, bool tips)
    {
        Arena.SetBoards([new(11, 0.08f, -2.75f, 0, 0.3f)]);
        Robot.Body.Gun = gun;
        Keys.performAction(ZylVyrmekWaterGunWaterGunFireWithTimes, 1);
        // The waits add up to 0.3, 1.9 and 2.3 seconds after the shot, so a board that was hit is
        // still down shortly before two seconds and up again soon after.
        foreach (var (seconds, down) in ((float, bool)[])[(0.3f, tips), (1.6f, tips), (0.4f, false)])
        {
            Headless.Seconds(seconds);
            Assert.Equal(down, Ids is []);
        }
    }

    [Fact]
    public void Each_board_of_the_course_is_read_from_a_place_that_the_robot_reaches_and_none_from_the_start()
    {
        SetUp(MarkerLayout.Race, 9);
        for (int turn = 0; turn < 360; turn += 30)
        {
            Stand(ArenaPlan.Alone.X, ArenaPlan.Alone.Z, turn);
            Assert.Empty(Markers);
        }
        Assert.Equal(Enumerable.Range(11, 9), Arena.Layout.Select(board => board.Id));
        var reachable = FloorReachedFromTheStart();
        Vector2[] boards = [.. Arena.Layout.Select(board => new Vector2(board.X, board.Z))];
        for (int i = 0; i < boards.Length; i++)
        {
            var board = boards[i];
            // Each board is more than 3 m from the one before it and from the first, so neither is
            // near when the next is sought.
            if (i > 0) Assert.True(Math.Min(Vector2.Distance(board, boards[i - 1]), Vector2.Distance(board, boards[0])) > 3);
            // Battles read boards only within 1.5 m
            Assert.Contains(reachable.Where(place => Vector2.Distance(place, board) is > 0.9f and < 1.4f), place =>
            {
                // The Y of these points holds the arena's Z. Atan2 of the X and Z differences
                // gives the heading towards the board, with 0 along Z. The search really moves the
                // robot and ends at the first place that works.
                Stand(place.X, place.Y, float.RadiansToDegrees(MathF.Atan2(board.X - place.X, board.Y - place.Y)));
                return Ids.Contains(11 + i);
            });
        }
    }

    /// <summary>A flood fill over the places where a ball as wide as the robot touches nothing.</summary>
    List<Vector2> FloorReachedFromTheStart()
    {
        const float step = 0.2f;
        // Whole cells are kept rather than metres, so that places compare exactly in the set. The
        // list is also the queue: it grows while the loop goes through it by index.
        List<(int X, int Z)> reached = [(0, (int)(ArenaPlan.Alone.Z / step))];
        HashSet<(int, int)> tried = [.. reached];
        List<Collider> touched = [];
        for (int i = 0; i < reached.Count; i++)
        {
            foreach (var (x, z) in ((int, int)[])[(1, 0), (-1, 0), (0, 1), (0, -1)])
            {
                (int X, int Z) next = (reached[i].X + x, reached[i].Z + z);
                // Blocked cells are remembered too, so each one is tested only once.
                if (!tried.Add(next)) continue;
                touched.Clear();
                Robot.Body.Scene.Physics.Overlap(new(next.X * step, 0.26f, next.Z * step), 0.25f, touched);
                // Colliders that belong to a body don't block, so only the fixed parts of the
                // arena limit the floor. The ball's lower edge is at 0.26 - 0.25 = 0.01, just
                // clear of the ground.
                if (touched.TrueForAll(collider => collider.Body is not null)) reached.Add(next);
            }
        }
        return [.. reached.Select(cell => new Vector2(cell.X, cell.Z) * step)];
    }
}
