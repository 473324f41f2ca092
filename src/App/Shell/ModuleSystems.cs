using Wheelhouse.Battle;
using Wheelhouse.Frame;
using Wheelhouse.Lab.Views;
using Wheelhouse.Media;
using Wheelhouse.Play;

namespace Wheelhouse.Shell;

/// <summary>Which system runs a module.</summary>
public static class ModuleSystems
{
    /// <summary>The system of a module; null for a screen that is none.</summary>
    public static Type? Find(ModuleType module) => module switch
    {
        ModuleType.MT_SinglePlayer => typeof(SystemSinglePlayer),
        ModuleType.MT_MediaLibrary => typeof(SystemMediaLibrary),
        ModuleType.MT_Battle => typeof(SystemBattle),
        ModuleType.MT_LAB => typeof(SystemLAB),
        ModuleType.MT_Drama => typeof(SystemDrama),
        _ => null,
    };

    /// <summary>Whether the module is the one that ran last.</summary>
    internal static bool RanLast(ModuleType module) =>
        DataPool.FindChild("CurrentModuleType")?.GetValue<Type>() is { } system && system == Find(module);
}
