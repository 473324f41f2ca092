namespace Engine;

/// <summary>
/// A page that answers Escape and the gamepad's B itself. It is asked when it is the topmost and has no button that cancels.
/// </summary>
public interface ICancel
{
    void Cancel();
}
