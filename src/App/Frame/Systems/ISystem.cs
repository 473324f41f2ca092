namespace Wheelhouse.Frame;

/// <summary>Work that is no screen. The <see cref="SystemManager"/> makes, starts and stops it.</summary>
public interface ISystem
{
    void start() { }

    void stop() { }

    /// <summary>Called in every frame from start to stop.</summary>
    void update() { }
}
