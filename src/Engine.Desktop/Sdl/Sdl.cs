/*
 * Calls SDL2 directly, with pointers and integers left as SDL has them. The static constructor
 * runs before the first call and registers a resolver, which turns the one library name in the
 * imports into the file of the running system; for any other name it returns 0, so that the
 * runtime searches as usual. The audio functions belong to the same class and go through the same
 * resolver. Strings come back as pointers, and who owns the memory decides whether Text or
 * TakeText reads them.
 */
using System.Runtime.InteropServices;

namespace Engine.Desktop;

/// <summary>What this project calls in SDL2, the library that MonoGame brings along.</summary>
static unsafe partial class Sdl
{
    public const uint SDL_INIT_VIDEO = 0x20;
    /// <summary>
    /// Full screen on the desktop is two bits, 0x1000 and 0x1. The low one alone is SDL's exclusive
    /// full screen, so a test of window flags has to compare both.
    /// </summary>
    public const uint SDL_WINDOW_FULLSCREEN_DESKTOP = 0x1001, SDL_WINDOW_HIDDEN = 0x8, SDL_WINDOW_MINIMIZED = 0x40;
    /// <summary>
    /// The highest priority of a hint: it wins even over an environment variable of the same name.
    /// </summary>
    public const int SDL_HINT_OVERRIDE = 2;

    /// <summary>
    /// No file needs to have this name. The resolver compares with it, so an import under another
    /// name would miss the choice of file.
    /// </summary>
    const string Library = "SDL2";

    // Its file has another name on each system, and it must be the very one that MonoGame loads.
    static Sdl() => NativeLibrary.SetDllImportResolver(typeof(Sdl).Assembly, static (name, assembly, search) => name != Library ? 0 :
        NativeLibrary.Load(
            OperatingSystem.IsWindows() ? "SDL2.dll"
            : OperatingSystem.IsMacOS() ? "libSDL2-2.0.0.dylib"
            : "libSDL2-2.0.so.0",
            assembly, search));

    /// <summary>Reads a string that SDL owns.</summary>
    public static string Text(byte* text) => Marshal.PtrToStringUTF8((nint)text) ?? "";

    /// <summary>Reads a string that the caller owns, and frees it.</summary>
    public static string TakeText(byte* text)
    {
        // The copy comes first, as the memory is gone after SDL_free. A null pointer gives an
        // empty string.
        string copy = Text(text);
        SDL_free(text);
        return copy;
    }

    /// <summary>What the graphics driver of the open window calls itself.</summary>
    public static string GraphicsDriver()
    {
        const int renderer = 0x1F01;
        // OpenGL's functions are looked up at run time, and the window's context must be current
        // on the calling thread.
        var glGetString = (delegate* unmanaged<int, byte*>)SDL_GL_GetProcAddress("glGetString");
        // The string belongs to the driver, so it is read without being freed.
        return Text(glGetString(renderer));
    }

    /// <summary>
    /// Returns 0 on success and a negative number on failure. SDL counts the starts of a subsystem,
    /// so each needs its own SDL_QuitSubSystem.
    /// </summary>
    [LibraryImport(Library)] public static partial int SDL_InitSubSystem(uint systems);
    [LibraryImport(Library)] public static partial void SDL_QuitSubSystem(uint systems);
    /// <summary>
    /// The message stays after later successes, so it means something only right after a call that
    /// failed.
    /// </summary>
    [LibraryImport(Library)] public static partial byte* SDL_GetError();
    [LibraryImport(Library)] public static partial byte* SDL_GetCurrentVideoDriver();
    [LibraryImport(Library)] public static partial void SDL_free(void* memory);
    [LibraryImport(Library, StringMarshalling = StringMarshalling.Utf8)]
    public static partial int SDL_SetHintWithPriority(string name, string value, int priority);

    /// <summary>
    /// SDL may call the watch on another thread. Removing it takes the same function and the same
    /// state.
    /// </summary>
    [LibraryImport(Library)]
    public static partial void SDL_AddEventWatch(delegate* unmanaged[Cdecl]<nint, SdlEvent*, int> watch, nint state);
    [LibraryImport(Library)]
    public static partial void SDL_DelEventWatch(delegate* unmanaged[Cdecl]<nint, SdlEvent*, int> watch, nint state);
    [LibraryImport(Library)] public static partial void SDL_PumpEvents();

    [LibraryImport(Library)] public static partial void SDL_Delay(uint milliseconds);

    [LibraryImport(Library)] public static partial uint SDL_GetGlobalMouseState(int* x, int* y);
    [LibraryImport(Library)] public static partial int SDL_GetPointDisplayIndex((int X, int Y)* place);
    [LibraryImport(Library)] public static partial int SDL_GetDisplayUsableBounds(int display, PixelArea* area);

    [LibraryImport(Library)] public static partial uint SDL_GetWindowFlags(nint window);
    [LibraryImport(Library)] public static partial void SDL_SetWindowMinimumSize(nint window, int width, int height);
    [LibraryImport(Library)] public static partial int SDL_SetWindowFullscreen(nint window, uint mode);
    [LibraryImport(Library)] public static partial void SDL_SetWindowMouseGrab(nint window, int on);
    [LibraryImport(Library)] public static partial int SDL_SetRelativeMouseMode(int on);
    [LibraryImport(Library)] public static partial int SDL_GL_SetSwapInterval(int interval);
    [LibraryImport(Library, StringMarshalling = StringMarshalling.Utf8)] public static partial void* SDL_GL_GetProcAddress(string name);

    /// <summary>
    /// For a key that writes a character, the result is that character unshifted, such as 122 for
    /// z, which KeyMap.Find takes as it is.
    /// </summary>
    [LibraryImport(Library)] public static partial int SDL_GetKeyFromScancode(int place);
    /// <summary>
    /// The caller owns this string, so it goes through TakeText.
    /// </summary>
    [LibraryImport(Library)] public static partial byte* SDL_GetClipboardText();
    [LibraryImport(Library, StringMarshalling = StringMarshalling.Utf8)] public static partial int SDL_SetClipboardText(string text);
    [LibraryImport(Library, StringMarshalling = StringMarshalling.Utf8)]
    public static partial int SDL_ShowSimpleMessageBox(uint flags, string title, string message, nint window);
    [LibraryImport(Library)] public static partial void SDL_StartTextInput();
    [LibraryImport(Library)] public static partial void SDL_StopTextInput();
    [LibraryImport(Library)] public static partial void SDL_SetTextInputRect(PixelArea* area);

    [LibraryImport(Library)] public static partial int SDL_GetTouchDeviceType(long device);

    /// <summary>
    /// Takes a place in SDL's list, whereas SDL_GameControllerFromInstanceID takes the lasting
    /// number that SDL_JoystickInstanceID gives.
    /// </summary>
    [LibraryImport(Library)] public static partial nint SDL_GameControllerOpen(int device);
    [LibraryImport(Library)] public static partial void SDL_GameControllerClose(nint pad);
    [LibraryImport(Library)] public static partial nint SDL_GameControllerFromInstanceID(int id);
    [LibraryImport(Library)] public static partial byte* SDL_GameControllerName(nint pad);
    [LibraryImport(Library)] public static partial nint SDL_GameControllerGetJoystick(nint pad);
    [LibraryImport(Library)] public static partial int SDL_GameControllerRumble(nint pad, ushort low, ushort high, uint milliseconds);
    [LibraryImport(Library)] public static partial int SDL_JoystickInstanceID(nint joystick);

    /// <summary>
    /// These two exist only in glibc, so a call on Windows or macOS throws. Unlike SDL's functions,
    /// mallopt returns 1 on success and 0 on failure.
    /// </summary>
    [LibraryImport("libc")] public static partial int mallopt(int option, int value);
    [LibraryImport("libc")] public static partial int malloc_trim(nuint kept);
}
