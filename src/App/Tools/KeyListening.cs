using Engine;
using Wheelhouse.Bridge;

namespace Wheelhouse.Tools;

/// <summary>Lets a tool hear the robot's keys directly, as the values that they are, until it is destroyed.</summary>
static class KeyListening
{
    /// <summary>Begins with the cached value. Failed results are ignored.</summary>
    public static void Listen<T>(this Component owner, ZylKeys key, Action<T> handler) where T : ZylParamValue
    {
        var keys = ZylCommandController.Instance;
        owner.AtEnd(() => keys.StopListening(key, owner));
        keys.StartListeningOnKey(key, owner, owner.IfSucceeded(handler), fetch: true);
    }

    public static Action<ZylResult> IfSucceeded<T>(this Component owner, Action<T> handler) where T : ZylParamValue => result =>
    {
        if (!owner.Destroyed && result is { Succeeded: true, Value: T value }) handler(value);
    };
}
