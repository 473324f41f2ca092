namespace Engine;

/// <summary>A component that cameras show.</summary>
public interface IVisible
{
    /// <summary>Adds what it looks like to a camera's picture.</summary>
    void Show(Sight sight);
}
