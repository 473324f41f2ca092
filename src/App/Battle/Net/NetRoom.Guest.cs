/*
 * Handles the guest's side of a room: it connects, then obeys what the host sends. HandleHost
 * picks a handler by the message's kind, and each handler checks its values before it acts on
 * them, throwing a BadMessageException that the receiving loop catches. A welcome must come before
 * anything else, as it sets Peer and enters the floor. Changed values are stored at once, but
 * their hooks wait in dueHooks.
 */
using static Wheelhouse.Battle.BadMessageException;

namespace Wheelhouse.Battle;

public sealed partial class NetRoom
{
    /// <summary>Values that have arrived and whose hooks wait until those that came with them are stored too.</summary>
    readonly List<ISynced> dueHooks = [];

    /// <summary>The templates and scenes that a host may have this machine create.</summary>
    public HashSet<string> KnownTemplates { get; } = [];
    public HashSet<string> KnownScenes { get; } = [];

    /// <summary>A guest's connection has ended; true when the host had no place for it.</summary>
    public event Action<bool>? Ended;

    /// <summary>Begins to connect. A host that never answers may raise nothing.</summary>
    public void Join(string address) => line = Outside.Current.Rooms?.Connect(address, Configuration.Current.BattlePort);

    void HandleHost(NetMessage kind, NetReader reader)
    {
        // Values messages in a row are all stored before any hook runs, so a hook sees them
        // together. Another kind runs the hooks first, and the end of the packet runs what is
        // left.
        if (kind != NetMessage.Values) RunDueHooks();
        // Compares two truths: with Peer at -1 a Scene gives false == true and is refused, and
        // with Peer at 3 so is a second Welcome.
        ThrowUnless(kind == NetMessage.Welcome == Peer < 0, "the welcome comes first, and once");
        switch (kind)
        {
            case NetMessage.Welcome: OnWelcome(reader.Last<int>()); break;
            case NetMessage.Scene: OnScene(reader.Get<int>(), reader.Last<string>()); break;
            case NetMessage.Spawn: OnSpawn(reader.Get<uint>(), reader.Get<int>(), reader.Get<string>(), reader); break;
            case NetMessage.Own: OnOwn(Known(reader.Last<uint>())); break;
            case NetMessage.Destroy: Remove(Known(reader.Last<uint>())); break;
            case NetMessage.Values: Known(reader.Get<uint>()).ReadChanges(reader, dueHooks); break;
            case NetMessage.HostCall: Known(reader.Get<uint>()).ReceiveCall(kind, reader); break;
            case NetMessage.Floor: HearFloor(reader.Get<int>(), FloorMessage(reader)); break;
            case NetMessage.Gone: OnGone(reader.Last<int>()); break;
            default: throw new BadMessageException($"a host can't send {kind}");
        }
    }

    NetObject Known(uint netId) => Find(netId) ?? throw new BadMessageException("there is no such object");

    void OnWelcome(int peer)
    {
        // Zero is the host's, and a negative number would let another welcome through.
        ThrowUnless(peer > HostPeer, "that is no guest's number");
        Peer = peer;
        EnterFloor();
    }

    void OnScene(int number, string scene)
    {
        ThrowUnless(KnownScenes.Contains(scene), "there is no such scene");
        // The number goes back to the host, which ignores an answer to a scene change that a later
        // one has overtaken.
        Load(scene, () => peers.GetValueOrDefault(HostPeer)?.Queue(Begin(NetMessage.Loaded).Put(number).Written));
    }

    void OnSpawn(uint netId, int owner, string template, NetReader reader)
    {
        ThrowUnless(KnownTemplates.Contains(template) && !objects.ContainsKey(netId), "that object can't be created");
        ThrowUnless(objects.Count < MostObjects, "there are too many objects");
        var thing = Build(template);
        // The values are read before the object joins the room, so Spawned finds them in place.
        thing.ReadAll(reader);
        Add(thing, netId, owner, template);
        thing.Spawned();
    }

    static void OnOwn(NetObject own)
    {
        ThrowUnless(own.IsMine, "the object belongs to somebody else");
        own.BecameOwn();
    }

    void RunDueHooks()
    {
        foreach (var value in dueHooks) value.RunHook();
        dueHooks.Clear();
    }

    void End(bool refused)
    {
        // Close sets the line to null, so Ended is raised once even if a handler or a later event
        // comes back here.
        if (line is null) return;
        Close();
        Ended?.Invoke(refused);
    }
}
