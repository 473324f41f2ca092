namespace Wheelhouse.Battle;

/// <summary>The kinds of message in a room. A packet is a row of messages, each its length, its kind and the body named here.</summary>
public enum NetMessage : byte
{
    /// <summary>To a guest: its peer number.</summary>
    Welcome,

    /// <summary>To a guest: the scene change's number, the scene's name.</summary>
    Scene,

    /// <summary>To the host: the number of the scene change that is done.</summary>
    Loaded,

    /// <summary>To a guest: object, owner, template, all synchronised values.</summary>
    Spawn,

    /// <summary>To a guest: the object that stands for it in this scene.</summary>
    Own,

    /// <summary>To a guest: the object that is destroyed.</summary>
    Destroy,

    /// <summary>To a guest: object, and for each of its classes the change mask and the changed values.</summary>
    Values,

    /// <summary>To the host: object, the call's number, its arguments.</summary>
    Command,

    /// <summary>To a guest: object, the call's number, its arguments.</summary>
    HostCall,

    /// <summary>A robot's message to the other robots; on its way to a guest the sender stands before it.</summary>
    Floor,

    /// <summary>To a guest: a peer that has left.</summary>
    Gone,
}
