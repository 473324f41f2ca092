namespace Wheelhouse.Bridge;

public sealed partial class ZylCommandController
{
    /// <summary>The two series of request numbers: one for reads, one that writes and actions share.</summary>
    enum CallbackType { Getter, Setter }

    /// <summary>Numbers requests, and keeps for each the one who waits for the reply.</summary>
    sealed class CallbackDictionary
    {
        readonly uint[] DicCount = [0, 0];
        readonly Dictionary<(CallbackType, uint), Action<ZylResult>> mlist = [];

        public uint addAction(CallbackType kind, Action<ZylResult>? completion)
        {
            uint number = ++DicCount[(int)kind];
            if (completion != null) mlist[(kind, number)] = completion;
            return number;
        }

        public void Complete(CallbackType kind, uint number, ZylResult result)
        {
            if (mlist.Remove((kind, number), out var completion)) completion(result);
        }
    }
}
