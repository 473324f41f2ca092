namespace Wheelhouse.Frame;

public partial class BaseEventMachine
{
    /// <summary>The handlers of one key, in the order in which they were registered.</summary>
    public sealed class EventNode((Type Type, int Number) callkey)
    {
        /// <summary>The array is replaced, never changed, so that handlers may come and go during an event.</summary>
        (Delegate Handler, EventHandlerCall.Call Call)[] callList = [];
        object?[]? parameters;

        /// <summary>Keeps values for a later <see cref="Send()"/>.</summary>
        public void Set(params object?[] args) => parameters = args;

        /// <summary>Sends the values that were kept, once. Without a handler they stay.</summary>
        public void Send()
        {
            if (callList.Length == 0 || parameters is not { } args) return;
            parameters = null;
            Send(args);
        }

        public void Send(object?[] args)
        {
            foreach (var (handler, call) in callList)
            {
                if (handler.OwnerIsGone()) Remove(handler);
                else call(handler, new(callkey.Type, callkey.Number, args));
            }
        }

        internal void Add(Delegate handler)
        {
            if (Array.Exists(callList, entry => entry.Handler == handler)) return;
            // An event that is seldom sent must not keep every page that ever waited for it
            callList = [.. Array.FindAll(callList, static entry => !entry.Handler.OwnerIsGone()), (handler, EventHandlerCall.For(handler))];
        }

        internal void Remove(Delegate handler) => callList = Array.FindAll(callList, entry => entry.Handler != handler);

        internal void Clear() => callList = [];
    }
}
