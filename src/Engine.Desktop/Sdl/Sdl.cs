using System.Runtime.InteropServices;

namespace Engine.Desktop;

/// <summary>What this project calls in SDL2, the library that MonoGame brings along.</summary>
static unsafe partial class Sdl
{
    const string Library = "SDL2";

    // Its file has another name on each system, and it must be the very one that MonoGame loads.
    static Sdl() => NativeLibrary.SetDllImportResolver(typeof(Sdl).Assembly, static (name, assembly, search) => name != Library ? 0 :
        NativeLibrary.Load(OperatingSystem.IsWindows() ? "SDL2.dll" : OperatingSystem.IsMacOS() ? "libSDL2-2.0.0.dylib" : "libSDL2-2.0.so.0",
            assembly, search));

    /// <summary>A text that SDL keeps.</summary>
    public static string Text(byte* text) => Marshal.PtrToStringUTF8((nint)text) ?? "";

    [LibraryImport(Library)] public static partial int SDL_InitSubSystem(uint systems);
    [LibraryImport(Library)] public static partial byte* SDL_GetError();
}
