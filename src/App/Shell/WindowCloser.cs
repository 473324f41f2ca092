using Engine;

namespace Wheelhouse.Shell;

/// <summary>Closes the window as soon as its scene has loaded.</summary>
sealed class WindowCloser : Component
{
    protected override void OnCreate() => Scene.Platform.Window?.Close();
}
