using System.Globalization;
using System.Numerics;
using Engine;
using Wheelhouse.Control;
using Wheelhouse.Virtual;

namespace Wheelhouse.Workbench;

/// <summary>A pupil in battles: plays with a gamepad, keeps count of what happens to its robot, and reads the result page.</summary>
sealed class Contestant
{
    const string ResultPage = "AccountsPanel";

    Vector3 place;
    float health;

    public Contestant(Pupil pupil, string name)
    {
        (Pupil, Name) = (pupil, name);
        pupil.Use.Scene.Enter();
        Bot = new(pupil.Machine);
        pupil.Robot.Body.Struck += OnStruck;
    }

    public Pupil Pupil { get; }
    public string Name { get; }
    public BattleBot Bot { get; }

    /// <summary>The player's id in this match. In an Arena each is a team of its own.</summary>
    public int ID { get; private set; }
    public int Team { get; private set; }

    /// <summary>Metres, in this match.</summary>
    public float Driven { get; private set; }

    /// <summary>The players whose hits have cost its robot health in this match, once for each hit.</summary>
    public List<int> HitBy { get; } = [];

    /// <summary>How often its robot has lost all health in this match.</summary>
    public int Outs { get; private set; }

    public bool SeesResult => Pupil.Use.Scene.FindByName(ResultPage) is not null;

    /// <summary>All that the rows of its result page say.</summary>
    public string Table => string.Join(" | ", Rows.Select(static row =>
        string.Join(' ', row.GetAll<Text>(hidden: false).Select(static text => text.Value))));

    IEnumerable<Node> Rows => Pupil.Use.Scene.FindByName(ResultPage)!.GetAll<Text>(hidden: false)
        .Where(static text => text.Node.Name == "Name").Select(static text => text.Node.Parent!);

    /// <summary>The number in a column of its own row.</summary>
    public int Result(string column) =>
        int.Parse(Rows.Single(row => row.Get<Text>("Name").Value == Name).Get<Text>(column).Value, CultureInfo.InvariantCulture);

    /// <summary>The first Arena room and the first Race room open with a guide.</summary>
    public void CloseGuide()
    {
        Pupil.Until(() => Pupil.Use.Scene.All<Cockpit.GuidePanel>().Any());
        Pupil.Tap(Key.Escape);
    }

    public void BeginMatch()
    {
        ID = Bot.Player!.ID;
        Team = Bot.Player.TeamID;
        place = Pupil.Place();
        Driven = 0;
        Outs = 0;
        HitBy.Clear();
    }

    /// <summary>Sets the gamepad for the next frames.</summary>
    public void Play(IEnumerable<Contestant> all) => Bot.Play(all.Select(static other => other.Bot).Where(static bot => bot.Plays));

    /// <summary>Looks at the robot; to be called in every frame.</summary>
    public void Watch()
    {
        if (Bot.Plays) Driven += Vector3.Distance(place, Pupil.Place());
        place = Pupil.Place();
        health = Pupil.Robot.Body.Health;
    }

    /// <summary>The robot's referee has judged the hit by now.</summary>
    void OnStruck(ArmorHit hit)
    {
        if (Pupil.Robot.Body.Health >= health) return;
        health = Pupil.Robot.Body.Health;
        HitBy.Add(hit.By!.Node.Get<StandIn>()!.PlayerID);
        if (health == 0) Outs++;
    }
}
