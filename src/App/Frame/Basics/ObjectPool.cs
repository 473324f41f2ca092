namespace Wheelhouse.Frame;

/// <summary>Keeps objects that were given back, to hand them out again.</summary>
/// <param name="ResetAction">Runs on an object that is handed out again.</param>
/// <param name="OnetimeInitAction">Runs on a new one.</param>
public sealed class ObjectPool<T>(int initialBufferSize, Action<T>? ResetAction = null, Action<T>? OnetimeInitAction = null) where T : new()
{
    readonly Stack<T> m_objectStack = new(initialBufferSize);
    readonly Action<T>? m_resetAction = ResetAction, m_onetimeInitAction = OnetimeInitAction;

    public T New()
    {
        if (m_objectStack.TryPop(out var item))
        {
            m_resetAction?.Invoke(item);
        }
        else
        {
            item = new();
            m_onetimeInitAction?.Invoke(item);
        }
        return item;
    }

    public void Store(T item) => m_objectStack.Push(item);
}
