/*
 * Turns method bodies into calls that can cross the network. Command and HostCall pass a body
 * through Remote, which packs its arguments into one value, to Declare, which numbers the call and
 * returns the delegate that the object's code invokes. That delegate writes a message, runs the
 * body here, or does both, depending on the kind and the machine. On the receiving side
 * ReceiveCall finds the declaration by its number, reads the arguments and runs the body.
 */
using Wheelhouse.Frame;

namespace Wheelhouse.Battle;

public abstract partial class NetObject
{
    /// <summary>
    /// A call's number is its index here, and both kinds share one count. All copies must therefore
    /// declare the same calls in the same order, or a number would run another body.
    /// </summary>
    readonly List<(NetMessage Kind, Action<NetReader> Receive)> calls = [];

    /// <summary>Whether the command that is running was made on the host, not sent by the object's guest.</summary>
    protected bool FromHost => Room.Sender == NetRoom.HostPeer;

    /// <summary>
    /// Declares a command, whose body runs on the host. Called there it runs at once; a guest sends it for its own objects
    /// and drops it for the others.
    /// </summary>
    protected internal Action Command(Action body) => Remote(NetMessage.Command, body);
    protected internal Action<A> Command<A>(Action<A> body) => Remote(NetMessage.Command, body);
    protected internal Action<A, B> Command<A, B>(Action<A, B> body) => Remote(NetMessage.Command, body);
    protected internal Action<A, B, C> Command<A, B, C>(Action<A, B, C> body) => Remote(NetMessage.Command, body);
    protected internal Action<A, B, C, D> Command<A, B, C, D>(Action<A, B, C, D> body) => Remote(NetMessage.Command, body);
    protected internal Action<A, B, C, D, E> Command<A, B, C, D, E>(Action<A, B, C, D, E> body) => Remote(NetMessage.Command, body);

    /// <summary>Declares a call that the host makes and whose body runs on every machine, on the host after it was sent.</summary>
    protected internal Action HostCall(Action body) => Remote(NetMessage.HostCall, body);
    protected internal Action<A> HostCall<A>(Action<A> body) => Remote(NetMessage.HostCall, body);
    protected internal Action<A, B> HostCall<A, B>(Action<A, B> body) => Remote(NetMessage.HostCall, body);
    protected internal Action<A, B, C> HostCall<A, B, C>(Action<A, B, C> body) => Remote(NetMessage.HostCall, body);
    protected internal Action<A, B, C, D> HostCall<A, B, C, D>(Action<A, B, C, D> body) => Remote(NetMessage.HostCall, body);
    protected internal Action<A, B, C, D, E> HostCall<A, B, C, D, E>(Action<A, B, C, D, E> body) => Remote(NetMessage.HostCall, body);
    protected internal Action<A, B, C, D, E, F> HostCall<A, B, C, D, E, F>(Action<A, B, C, D, E, F> body) =>
        Remote(NetMessage.HostCall, body);

    internal void ReceiveCall(NetMessage kind, NetReader reader)
    {
        int number = reader.Get<int>();
        // The kind must match as well: if call 0 is a command and call 1 a host call, a Command
        // message with number 1 is refused.
        BadMessageException.ThrowUnless(number >= 0 && number < calls.Count && calls[number].Kind == kind, "there is no such call");
        calls[number].Receive(reader);
    }

    /// <summary>
    /// What write puts, read must get in the same order and with the same types, since the two run
    /// on different machines.
    /// </summary>
    Action<T> Declare<T>(NetMessage kind, Action<T> body, Action<NetWriter, T> write, Func<NetReader, T> read)
    {
        int number = calls.Count;
        calls.Add((kind, Receive));
        return Call;

        void Receive(NetReader reader)
        {
            // The message is read to its end before the body starts, so one that fails in reading
            // changes nothing through the body.
            var arguments = read(reader);
            reader.End();
            body(arguments);
        }

        // On the host a command only runs and a host call is sent and then runs. On a guest a
        // command for its own object is only sent, and its body does not run there; anything else
        // does nothing, apart from the error logged for a host call.
        void Call(T arguments)
        {
            if (Destroyed) return;
            if (kind == NetMessage.HostCall && !IsOnHost)
            {
                Debuger.LogError($"battle----->{GetType().Name}: only the host makes call {number}");
            }
            else if (kind == NetMessage.HostCall || !IsOnHost && IsMine)
            {
                // ReceiveCall begins at the number, so the object's id must have been read before
                // it is called.
                write(Room.Begin(kind).Put(NetId).Put(number), arguments);
                Room.SendAbout(this);
            }
            if (IsOnHost) Room.RunHere(arguments, body);
        }
    }

    Action Remote(NetMessage kind, Action body)
    {
        // The empty tuple stands for no arguments: nothing is written behind the number and
        // nothing is read.
        var call = Declare<ValueTuple>(kind, _ => body(), static (_, _) => { }, static _ => default);
        return () => call(default);
    }

    Action<A> Remote<A>(NetMessage kind, Action<A> body) => Declare(kind, body, static (w, a) => w.Put(a), static r => r.Get<A>());

    Action<A, B> Remote<A, B>(NetMessage kind, Action<A, B> body)
    {
        // The tuple carries the arguments through Declare as its single T. Its parts are read from
        // left to right, which is the order in which they were written.
        var call = Declare<(A a, B b)>(kind, v => body(v.a, v.b),
            static (w, v) => w.Put(v.a).Put(v.b), static r => (r.Get<A>(), r.Get<B>()));
        return (a, b) => call((a, b));
    }

    Action<A, B, C> Remote<A, B, C>(NetMessage kind, Action<A, B, C> body)
    {
        // Names in the tuple stay on this machine; only the order and types of the values shape
        // the message.
        var call = Declare<(A a, B b, C c)>(kind, v => body(v.a, v.b, v.c),
            static (w, v) => w.Put(v.a).Put(v.b).Put(v.c), static r => (r.Get<A>(), r.Get<B>(), r.Get<C>()));
        return (a, b, c) => call((a, b, c));
    }

    Action<A, B, C, D> Remote<A, B, C, D>(NetMessage kind, Action<A, B, C, D> body)
    {
        var call = Declare<(A a, B b, C c, D d)>(kind, v => body(v.a, v.b, v.c, v.d),
            static (w, v) => w.Put(v.a).Put(v.b).Put(v.c).Put(v.d), static r => (r.Get<A>(), r.Get<B>(), r.Get<C>(), r.Get<D>()));
        return (a, b, c, d) => call((a, b, c, d));
    }

    Action<A, B, C, D, E> Remote<A, B, C, D, E>(NetMessage kind, Action<A, B, C, D, E> body)
    {
        var call = Declare<(A a, B b, C c, D d, E e)>(kind, v => body(v.a, v.b, v.c, v.d, v.e),
            static (w, v) => w.Put(v.a).Put(v.b).Put(v.c).Put(v.d).Put(v.e),
            static r => (r.Get<A>(), r.Get<B>(), r.Get<C>(), r.Get<D>(), r.Get<E>()));
        return (a, b, c, d, e) => call((a, b, c, d, e));
    }

    Action<A, B, C, D, E, F> Remote<A, B, C, D, E, F>(NetMessage kind, Action<A, B, C, D, E, F> body)
    {
        // A further argument has to be added in four places: the tuple, the body's call, the
        // writer and the reader. Six are offered for host calls only; commands end at five.
        var call = Declare<(A a, B b, C c, D d, E e, F f)>(kind, v => body(v.a, v.b, v.c, v.d, v.e, v.f),
            static (w, v) => w.Put(v.a).Put(v.b).Put(v.c).Put(v.d).Put(v.e).Put(v.f),
            static r => (r.Get<A>(), r.Get<B>(), r.Get<C>(), r.Get<D>(), r.Get<E>(), r.Get<F>()));
        return (a, b, c, d, e, f) => call((a, b, c, d, e, f));
    }
}
