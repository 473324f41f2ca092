using Engine;

namespace Wheelhouse.Frame;

/// <summary>Tells the user about the first failure that nobody expected; later ones are usually caused by it.</summary>
public sealed class CatchException : Component
{
    int caught;

    protected override void OnStart() => Debuger.It.Written += OnWritten;
    protected override void OnDestroy() => Debuger.It.Written -= OnWritten;

    /// <summary>Hears each line of the log, on the thread that wrote it.</summary>
    void OnWritten(LogType type, string message)
    {
        if (type == LogType.Exception && Interlocked.Exchange(ref caught, 1) == 0)
            Scene.Post(static () => Toast.MakeResidentMessage("APP_Exception_Info"));
    }
}
