namespace Wheelhouse.Frame;

/// <summary>Work that is no screen. The <see cref="SystemManager"/> makes, starts and stops it.</summary>
public interface ISystem
{
    void start() { }

    void stop() { }

    /// <summary>Every frame from start to stop.</summary>
    void update() { }
}
