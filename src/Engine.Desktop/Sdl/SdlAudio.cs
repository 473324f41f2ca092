using System.Runtime.InteropServices;

namespace Engine.Desktop;

/// <summary>The audio functions of SDL2.</summary>
static unsafe partial class Sdl
{
    public const uint SDL_INIT_AUDIO = 0x10;

    /// <summary>Samples are floats, as the machine keeps them.</summary>
    public const ushort AUDIO_F32SYS = 0x8120;

    /// <summary>What a device is asked for: samples a second, channels, samples in a block and who handles it.</summary>
    public readonly record struct SDL_AudioSpec(
        int Rate, ushort Format, byte Channels, byte Silence, ushort Samples, ushort Padding, uint Size,
        nint Callback, nint State);

    /// <summary>The status of a device that is closed or has gone.</summary>
    public const int SDL_AUDIO_STOPPED = 0;

    [LibraryImport(Library, StringMarshalling = StringMarshalling.Utf8)] public static partial int SDL_AudioInit(string driver);
    [LibraryImport(Library)] public static partial byte* SDL_GetCurrentAudioDriver();
    [LibraryImport(Library)] public static partial int SDL_GetAudioDeviceStatus(uint device);
    [LibraryImport(Library)]
    public static partial uint SDL_OpenAudioDevice(byte* name, int recording, SDL_AudioSpec* wanted, SDL_AudioSpec* given, int changes);
    [LibraryImport(Library)] public static partial void SDL_PauseAudioDevice(uint device, int on);
    [LibraryImport(Library)] public static partial void SDL_CloseAudioDevice(uint device);
}
