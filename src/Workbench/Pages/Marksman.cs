using System.Numerics;
using Engine;
using Wheelhouse.Cockpit;
using Wheelhouse.Play;
using Wheelhouse.World;

namespace Wheelhouse.Workbench;

/// <summary>Plays the challenges with the mouse. It knows only what is on the screen, and the order of the boards.</summary>
public sealed class Marksman(Headless use)
{
    public const string Shooting = "GameInfoShoot", Race = "GameInfoRace";

    /// <summary>The boards from left to right.</summary>
    const string Boards = "25143";

    const int MostFrames = 240;

    /// <summary>The numbers that are still to be hit in the shooting game.</summary>
    public char[] Cards =>
        [.. use.Find("Judge/PlayState/Markers").Children.Where(card => card.Shown && card.Name.Length == 1).Select(card => card.Name[0])];

    public Judge Judge => use.Find("Games").GetAll<Judge>().Single();

    /// <summary>Leads from the cockpit to an opened card, past its guide.</summary>
    public void OpenCard(string card)
    {
        use.Tap(Key.G);
        use.Seconds(0.3f);
        use.Choose($"{card}/Open");
        if (use.Find("Panels").GetAll<GuidePanel>(hidden: false).FirstOrDefault() is { } guide) use.Choose($"{guide.Node.Name}/Card/Close");
    }

    /// <summary>Starts a game from an opened card, through the countdown.</summary>
    public void Start(string card)
    {
        use.Click($"{card}/Body/ExpendPanel/Start");
        while (Judge.Current == Judge.State.Ready) use.Run();
    }

    /// <summary>The box of a number, while the robot sees it.</summary>
    public Node? Box(char number) =>
        use.Find($"VisionDetection/Rect{MarkerIds.Digit(number - '0')}").Get<VisionRectMarker>() is { Status: Marker_Status.Detected } box
            ? box.Node : null;

    /// <summary>Moves the mouse until the reticle is well inside the box of a number.</summary>
    public void Aim(char number)
    {
        for (int frame = 0; frame < MostFrames; frame++)
        {
            var box = Box(number);
            if (box is not null && Vector2.LessThanAll(Vector2.Abs(box.Pos), box.Size / 4)) return;
            use.Scene.Input.Turn(box is null ? new(40 * Side(number), 0) : box.Pos * 0.07f);
            use.Run();
        }
        throw new HeadlessException($"marker {number} can't be aimed at");
    }

    public void Fire()
    {
        use.Tap(Key.MouseLeft);
        use.Run(4);
    }

    /// <summary>Hits the first card of the shooting game, once there is one.</summary>
    public void HitNext(float thinkSeconds = 0.4f)
    {
        while (Judge.Current != Judge.State.End && Cards.Length == 0) use.Run();
        use.Seconds(thinkSeconds);
        char number = Cards.MinBy(card => Boards.IndexOf(card));
        Aim(number);
        Fire();
    }

    /// <summary>Where to look for a board that isn't seen: 1 when it stands to the right of those that are, else -1.</summary>
    int Side(char number) => Boards.IndexOf(number) > Boards.IndexOf(Boards.FirstOrDefault(other => Box(other) is not null)) ? 1 : -1;
}
