namespace Engine;

/// <summary>Something done beside the main thread. Its outcome is read there, once it is done.</summary>
public class Work
{
    internal Work() { }

    public bool Done { get; internal set; }
    public Exception? Error { get; internal set; }
}

/// <summary>Work with a result.</summary>
public sealed class Work<T> : Work
{
    T? result;

    /// <summary>What came out; throws what went wrong.</summary>
    public T Result
    {
        get
        {
            if (!Done) throw new InvalidOperationException("The work is not done yet");
            return Error is null ? result! : throw Error;
        }
        internal set => result = value;
    }
}
