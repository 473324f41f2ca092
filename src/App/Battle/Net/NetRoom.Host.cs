using Wheelhouse.Frame;
using static Wheelhouse.Battle.BadMessageException;

namespace Wheelhouse.Battle;

public sealed partial class NetRoom
{
    /// <summary>Seconds that a guest has to load a scene.</summary>
    const double LoadSeconds = 15;

    uint lastNetId;

    /// <summary>Gives a player's object in the scene that it has just loaded; null sends the player away.</summary>
    public Func<int, NetObject?> OwnFor { get; set; } = static _ => null;

    /// <summary>The host has loaded a scene; nobody has an object in it yet.</summary>
    public event Action<string>? SceneLoaded;

    /// <summary>A guest has left, and its objects are gone.</summary>
    public event Action<int>? GuestLeft;

    /// <summary>How many machines are in the room, the host itself included. Known on the host only.</summary>
    public int Machines => peers.Count + 1;

    /// <summary>Opens the room in its first scene; false when the port can't be had.</summary>
    public bool Host(string scene)
    {
        line = Outside.Current.Rooms?.Listen(Configuration.Current.BattleAddress, Configuration.Current.BattlePort);
        if (line is null) return false;
        IsHost = true;
        Peer = HostPeer;
        EnterFloor();
        ChangeScene(scene);
        return true;
    }

    /// <summary>Creates an object on every machine.</summary>
    /// <param name="template">Its root carries the object.</param>
    /// <param name="owner">The peer that may send it commands. The object goes when that peer does.</param>
    /// <param name="prepare">Sets the values that all copies begin with.</param>
    public T Spawn<T>(string template, int owner = HostPeer, Action<T>? prepare = null) where T : NetObject
    {
        var thing = (T)Build(template);
        prepare?.Invoke(thing);
        Add(thing, ++lastNetId, owner, template);
        WriteSpawn(thing);
        SendAbout(thing);
        RunHere(thing, static thing => thing.Spawned());
        return thing;
    }

    /// <summary>Destroys an object on every machine.</summary>
    public void Destroy(NetObject thing)
    {
        if (thing.Destroyed) return;
        Begin(NetMessage.Destroy).Put(thing.NetId);
        SendAbout(thing);
        Remove(thing);
    }

    /// <summary>Takes every machine to a scene. Guests that have no seat yet are sent away.</summary>
    public void ChangeScene(string scene)
    {
        foreach (var guest in peers.Values.Where(static guest => !guest.Seated).ToArray()) SendAway(guest.Number, refused: true);
        sceneNumber++;
        SceneName = scene;
        foreach (var (_, guest) in peers) TellScene(guest);
        Load(scene, () =>
        {
            SceneLoaded?.Invoke(scene);
            if (OwnFor(HostPeer) is { } own) RunHere(own, static own => own.BecameOwn());
            foreach (var guest in peers.Values.Where(static guest => guest is { Seated: true, LoadDeadline: null }).ToArray()) LetIn(guest);
        });
    }

    void TellScene(RoomPeer guest)
    {
        guest.Queue(Begin(NetMessage.Scene).Put(sceneNumber).Put(SceneName).Written);
        guest.InScene = false;
        guest.LoadDeadline = Scene.Time + LoadSeconds;
    }

    /// <summary>Gives a guest its objects in a scene that it and the host have both loaded.</summary>
    void LetIn(RoomPeer guest)
    {
        if (OwnFor(guest.Number) is not { } own)
        {
            SendAway(guest.Number, refused: true);
            return;
        }
        foreach (var (_, thing) in objects)
            if (!guest.Has(thing)) guest.Queue(WriteSpawn(thing).Written);
        guest.Seated = guest.InScene = true;
        guest.Queue(Begin(NetMessage.Own).Put(own.NetId).Written);
    }

    NetWriter WriteSpawn(NetObject thing)
    {
        thing.WriteAll(Begin(NetMessage.Spawn).Put(thing.NetId).Put(thing.Owner).Put(thing.Template));
        return message;
    }

    void SendValues()
    {
        foreach (var (_, thing) in objects)
        {
            if (!thing.HasChanged) continue;
            thing.WriteChanges(message.Clear().Put(NetMessage.Values).Put(thing.NetId));
            SendAbout(thing);
        }
    }

    void HandleGuest(RoomPeer guest, NetMessage kind, NetReader reader, bool reliable)
    {
        switch (kind)
        {
            case NetMessage.Loaded: OnLoaded(guest, reader.Last<int>()); break;
            case NetMessage.Command: OnCommand(guest, reader); break;
            case NetMessage.Floor: RelayFloor(guest, reader, reliable); break;
            default: throw new BadMessageException($"a guest can't send {kind}");
        }
    }

    void OnLoaded(RoomPeer guest, int number)
    {
        ThrowUnless(number <= sceneNumber, "there was no such scene change");
        if (number != sceneNumber || guest.LoadDeadline is null) return;
        guest.LoadDeadline = null;
        if (!guest.Seated) guest.SeatDeadline = Scene.Time + SeatPatience;
        else if (load is { Done: true }) LetIn(guest);
    }

    void OnCommand(RoomPeer guest, NetReader reader)
    {
        uint netId = reader.Get<uint>();
        ThrowUnless(netId <= lastNetId, "there is no such object");
        if (Find(netId) is not { } thing) return;   // it went while the command was under way
        ThrowUnless(thing.Owner == guest.Number, "the object belongs to somebody else");
        thing.ReceiveCall(NetMessage.Command, reader);
    }

    void SendAwayLateGuests()
    {
        for (int i = peers.Count - 1; i >= 0; i--)
            if (peers.GetAt(i).Value is var guest && guest.LoadDeadline < Scene.Time) SendAway(guest.Number, refused: false);
    }

    void SendAway(int number, bool refused)
    {
        line?.Disconnect(number, refused);
        Forget(number);
    }

    void Forget(int number)
    {
        if (!peers.Remove(number, out var guest)) return;
        foreach (var thing in objects.Values.Where(thing => thing.Owner == number).Reverse().ToArray()) Destroy(thing);
        if (guest.Seated) TellGone(number);
        GuestLeft?.Invoke(number);
    }
}
