using System.Globalization;
using Engine;
using Wheelhouse;
using Wheelhouse.Battle;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.Workbench;

namespace App.Tests.Battle;

/// <summary>One whole application in a battle test, with notes of what was said on its bus and to its robot.</summary>
public sealed class Contestant : BattleUser, IRoomNetwork
{
    readonly List<string> said = [], told = [];

    /// <summary>For an application that has just been started.</summary>
    public Contestant(TestApp app)
    {
        App = app;
        Outside.Current.Rooms = this;
        EventMachine.It.Sent += OnSent;
        app.Robot.Heard += OnHeard;
    }

    public TestApp App { get; }

    /// <summary>The line of its room, for packets that no honest program sends.</summary>
    public IRoomLine Line { get; private set; } = null!;

    public IControl Control => In(static () => ControllerFactory.Current);
    public string[] Names => [.. Manager.Seats.Select(seat => seat.PlayerName)];

    /// <summary>The messages of the open prompts.</summary>
    public string[] Prompts =>
        [.. App.Scene.All<ViewInfoShow>().SelectMany(prompt => prompt.Node.GetAll<Text>()).Select(text => text.Value)];

    public bool Shows(string textKey) => Prompts.Contains(In(() => Languages.GetTextByKey(textKey)));

    /// <summary>The values of each such event since the last look.</summary>
    public string[] Said<TKey>(TKey key) where TKey : struct, Enum => Take(said, key.ToString());

    /// <summary>What the robot was told of a key since the last look.</summary>
    public string[] Told(ZylKeys key) => Take(told, key.ToString());

    /// <summary>Has the robot report a hit, and the health that is left.</summary>
    public void Suffer(int attacker, int health, int damage = 100)
    {
        Robot.Push(ZylKeys.ZylArmorUnderAttack, $$"""{"index":2,"playerID":{{attacker}},"damage":{{damage}}}""");
        Robot.Push(ZylKeys.ZylVyrmekSystemCurrentHP, $$"""{"value":{{health}}}""");
    }

    public void See(int marker) => Robot.Push(ZylKeys.ZylVisionMarkerRunningStatus, $$"""{"Rects":[{"Info":{{marker}}}]}""");

    /// <summary>Sends one message of its own making.</summary>
    public void Forge(int peer, NetWriter message) => Line.Send(peer, new NetWriter().PutMessage(message.Written).Written, reliable: true);

    IRoomLine? IRoomNetwork.Listen(string address, int port) => Line = App.Machine.Listen(address, port)!;
    IRoomLine IRoomNetwork.Connect(string address, int port) => Line = App.Machine.Connect(address, port);
    IRoomAir IRoomNetwork.OpenAir(string address, int port) => App.Machine.OpenAir(address, port);
    bool IRoomNetwork.AreApart(string one, string other) => App.Machine.AreApart(one, other);

    void OnSent(string name, object?[] values) =>
        said.Add(string.Join(' ', values.Select(value => Convert.ToString(value, CultureInfo.InvariantCulture)).Prepend(name)));

    void OnHeard(string line) => RobotOrders.Note(told, line);

    static string[] Take(List<string> lines, string name)
    {
        Predicate<string> fits = line => line == name || line.StartsWith(name + " ", StringComparison.Ordinal);
        string[] taken = [.. lines.FindAll(fits).Select(line => line[name.Length..].Trim())];
        lines.RemoveAll(fits);
        return taken;
    }
}
