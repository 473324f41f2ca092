using Engine;
using Wheelhouse.Frame;
using Wheelhouse.Play;
using Wheelhouse.Workbench;

namespace App.Tests.Play;

/// <summary>The cockpit, with somebody who knows how to play the challenges.</summary>
public abstract class ChallengeTest : PlayTest
{
    protected const string Shooting = Marksman.Shooting, Race = Marksman.Race;

    protected Marksman Player => new(Headless);

    protected Judge.State? Current => Player.Judge.Current;

    /// <summary>The rows of the ranking.</summary>
    protected string[] Ranking => [.. Headless.Find("RankingPanel/List").Children.Where(row => row.Shown && row.Name != "Face")
        .Select(row => string.Join(' ', row.GetAll<Text>().Select(text => text.Value)))];

    /// <summary>Tells the judge of a hit, as the overlays do.</summary>
    protected static void Hit(int number) => EventMachine.SendEvent(IrShootMarkerEvent.IrShootMarkerEventID_ShotTarget, 10 + number);

    protected void StartShooting()
    {
        Player.OpenCard(Shooting);
        Player.Start(Shooting);
    }

    protected void StartRace(int markers, bool beads = false)
    {
        Player.OpenCard(Race);
        for (int i = 0; i < Math.Abs(markers - 5); i++)
            Click($"{Race}/Body/ExpendPanel/Marker/ButtonSelect/{(markers < 5 ? "Less" : "More")}");
        if (beads) Click($"{Race}/Body/ExpendPanel/Launcher/Choice/Beads");
        Player.Start(Race);
    }

    /// <summary>On the result page that has just come.</summary>
    protected void EnterName(string name)
    {
        Headless.Seconds(1);
        Headless.Type(name);
        Tap(Key.Return);
    }
}
