using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Battle;

/// <summary>
/// Keeps the machines of a room in one scene with the same <see cref="NetObject"/>s, which stand below its node.
/// It hosts or joins once, and leaves by being destroyed.
/// </summary>
public sealed partial class NetRoom : Component, IRoomLine.IListener
{
    public const int HostPeer = 0;

    /// <summary>Changed values go out in every second frame, unless another message takes them along.</summary>
    const int FramesBetweenValues = 2;

    readonly OrderedDictionary<uint, NetObject> objects = [];
    readonly OrderedDictionary<int, RoomPeer> peers = [];
    readonly NetWriter message = new();
    readonly NetReader packetReader = new(), messageReader = new();
    IRoomLine? line;
    SceneLoad? load;
    int sceneNumber;

    /// <summary>On the host: the guest whose message is being handled. What the others are told meanwhile counts against it.</summary>
    internal RoomPeer? Cause { get; private set; }

    /// <summary>How many objects there can be: some ten for each player, and the beads that are in the air.</summary>
    const int MostObjects = 300;

    /// <summary>The bad message that closes a connection.</summary>
    public int MostOffences { get; set; } = 10;

    public bool IsHost { get; private set; }

    /// <summary>This machine's number in the room; -1 until the host has told it.</summary>
    public int Peer { get; private set; } = -1;

    /// <summary>The scene that the room is in, or is loading.</summary>
    public string SceneName { get; private set; } = "";

    /// <summary>Who sent the message that is being handled; the host for what was begun on this machine.</summary>
    internal int Sender { get; private set; }

    /// <summary>This machine's copies of a class, the oldest first.</summary>
    public IEnumerable<T> All<T>() where T : NetObject => objects.Values.OfType<T>().Where(static thing => !thing.Destroyed);

    public NetObject? Find(uint netId) => objects.GetValueOrDefault(netId);

    protected override void OnUpdate(float seconds)
    {
        line?.Poll(this);
        if (!IsHost) return;
        SendAwayLateGuests();
        SeatNewcomers();
    }

    protected override void OnLateUpdate(float seconds)
    {
        if (IsHost && Scene.Frame % FramesBetweenValues == 0) SendValues();
        foreach (var (_, peer) in peers) peer.Flush();
    }

    protected override void OnDestroy() => Close();

    /// <summary>Begins a message, which must be sent before the next one is begun.</summary>
    internal NetWriter Begin(NetMessage kind)
    {
        if (IsHost && kind != NetMessage.Floor) SendValues();
        return message.Clear().Put(kind);
    }

    /// <summary>Sends the message that was begun: to the host, or to the guests that have an object.</summary>
    internal void SendAbout(NetObject thing)
    {
        var kind = (NetMessage)message.Written[0];
        var payer = kind == NetMessage.Values ? thing.ChangedBy : Cause;   // changed values go along with anybody's message
        payer?.Charge(kind, message.Written.Length, Scene.Time);
        foreach (var (_, peer) in peers)
            if (!IsHost || peer.Has(thing)) peer.Queue(message.Written);
    }

    /// <summary>Runs a hook or the body of a call. Its failure ends nothing else: a screen's fault must not stop the referee.</summary>
    internal void RunHere<T>(T argument, Action<T> body)
    {
        int sender = Sender;
        Sender = HostPeer;
        try { body(argument); }
        catch (BadMessageException error) { Debuger.LogWarning($"battle----->dropped a call: {error.Message}"); }
        catch (Exception error) { Scene.Report(error); }
        Sender = sender;
    }

    void IRoomLine.IListener.Connected(int number, RoomMachine machine)
    {
        if (line is null) return;
        var peer = peers[number] = new(line, number, machine, Scene.Time);
        if (IsHost) Greet(peer);
    }

    void IRoomLine.IListener.Disconnected(int peer, bool refused)
    {
        if (IsHost) Forget(peer);
        else End(refused);
    }

    void IRoomLine.IListener.Received(int number, ReadOnlySpan<byte> packet, bool reliable)
    {
        if (!peers.TryGetValue(number, out var peer)) return;
        packetReader.Open(packet);
        while (packetReader.Left > 0 && peers.ContainsKey(number))
        {
            bool framed = false;
            try
            {
                messageReader.Open(packetReader.Take(packetReader.Get<int>()));
                framed = true;
                Sender = number;
                Cause = IsHost ? peer : null;
                Handle(peer, messageReader, reliable);
            }
            catch (BadMessageException error) { Blame(peer, error); }
            catch (Exception error) { Scene.Report(error); }
            Sender = HostPeer;
            Cause = null;
            if (!framed) break;   // where the next message begins is unknown
        }
        RunDueHooks();
    }

    void Handle(RoomPeer peer, NetReader reader, bool reliable)
    {
        var kind = reader.Get<NetMessage>();
        if (!peer.MaySend(kind, reader.Left, Scene.Time))
        {
            Debuger.LogWarning($"battle----->peer {peer.Number} sends more than any player needs");
            if (IsHost) Run(ShutOut(peer.Machine));
            CutOff(peer);
            return;
        }
        BadMessageException.ThrowUnless(reliable || kind == NetMessage.Floor, "a message came out of order");
        if (IsHost) HandleGuest(peer, kind, reader, reliable);
        else HandleHost(kind, reader);
    }

    void Blame(RoomPeer peer, BadMessageException error)
    {
        Debuger.LogWarning($"battle----->dropped a message of peer {peer.Number}: {error.Message}");
        if (++peer.Offences == MostOffences) CutOff(peer);
    }

    void CutOff(RoomPeer peer)
    {
        if (IsHost) SendAway(peer.Number, refused: false);
        else End(refused: false);
    }

    /// <summary>Ends the objects of the scene that is left, and loads the next over the following frames.</summary>
    void Load(string scene, Action loaded)
    {
        SceneName = scene;
        foreach (var thing in objects.Values.Where(static thing => !thing.OutlastsScenes).ToArray()) Remove(thing);
        load?.Cancel();
        load = Scene.Load(scene, done: loaded);
    }

    /// <summary>Makes a copy that is not in the room yet, so nothing of it runs.</summary>
    NetObject Build(string template) => Scene.Templates.Create(Scene, template, parent: null).Get<NetObject>()!;

    void Add(NetObject thing, uint netId, int owner, string template)
    {
        thing.Join(this, netId, owner, template);
        objects.Add(netId, thing);
        thing.Node.SetParent(Node, keepPlace: false);
    }

    void Remove(NetObject thing)
    {
        objects.Remove(thing.NetId);
        thing.Node.DestroyNow();
    }

    void Close()
    {
        load?.Cancel();
        LeaveFloor();
        peers.Clear();
        line?.Dispose();
        line = null;
    }
}
