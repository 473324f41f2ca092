/*
 * Opens the story's view on start, and on stop closes it if it still exists.
 */
using Wheelhouse.Frame;

namespace Wheelhouse.Lab.Views;

/// <summary>The story as a module.</summary>
public sealed class SystemDrama : ISystem
{
    public void start() => CommonEvents.OpenView(ModuleType.MT_Drama);

    public void stop()
    {
        if (UIViewRoot.ViewIsExist(ModuleType.MT_Drama)) CommonEvents.CloseView(ModuleType.MT_Drama);
    }
}
