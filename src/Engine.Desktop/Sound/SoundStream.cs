using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using static Engine.Desktop.Sdl;

namespace Engine.Desktop;

/// <summary>A loudspeaker or microphone that runs until it is disposed.</summary>
sealed unsafe class SoundStream(bool recording, int rate, int channels, SoundBlock block, Action<SoundStream> closed) : IDisposable
{
    GCHandle self;
    uint device;

    /// <summary>
    /// Whether its loudspeaker has gone. SDL goes on asking for blocks, which nobody hears.
    /// A missing microphone doesn't count: looking for it would interrupt the loudspeakers.
    /// </summary>
    public bool IsLost => !recording && SDL_GetAudioDeviceStatus(device) == SDL_AUDIO_STOPPED;

    /// <summary>Opens the device, also again after SDL has closed it; false when there is none.</summary>
    public bool Open()
    {
        if (!self.IsAllocated) self = GCHandle.Alloc(this);
        // Blocks of 10 ms. Whatever the device prefers, SDL converts.
        var wanted = new SDL_AudioSpec(rate, AUDIO_F32SYS, (byte)channels, 0, (ushort)(rate / 100), 0, 0,
            (nint)(delegate* unmanaged[Cdecl]<nint, float*, int, void>)&OnBlock, GCHandle.ToIntPtr(self));
        device = SDL_OpenAudioDevice(null, recording ? 1 : 0, &wanted, null, 0);
        if (device != 0) SDL_PauseAudioDevice(device, 0);
        else self.Free();
        return device != 0;
    }

    public void Dispose()
    {
        closed(this);
        if (!self.IsAllocated) return;
        SDL_CloseAudioDevice(device);
        self.Free();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void OnBlock(nint state, float* samples, int bytes) =>
        ((SoundStream)GCHandle.FromIntPtr(state).Target!).OnBlock(new(samples, bytes / sizeof(float)));

    void OnBlock(Span<float> samples) => block(samples, channels);
}
