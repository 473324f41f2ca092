using System.Reflection;

namespace Wheelhouse.Frame;

/// <summary>
/// A state machine whose states are nested classes of its owner, one for each key: StateTouch for Touch.
/// It starts in the lowest key, before the other states exist.
/// </summary>
public sealed class IStateMachine<TOwner, TKey> : StateMachine<TOwner, TKey> where TKey : struct, Enum
{
    public IStateMachine(TOwner root) : base(root)
    {
        foreach (var key in Enum.GetValues<TKey>())
        {
            if (typeof(TOwner).GetNestedType($"State{key}", BindingFlags.Public | BindingFlags.NonPublic) is not { } type)
            {
                string fault = $"请查看枚举类型[{key}]对应的状态类[{typeof(TOwner).FullName}+State{key}]不存在！";
                Debuger.LogError(fault);
                throw new MissingMemberException(fault);
            }
            var state = (IState<TOwner>)Activator.CreateInstance(type, nonPublic: true)!;
            state.SetRoot(root);
            Add(key, state);
            if (CurrentState is null) SetCurrentState(key);
        }
    }
}
