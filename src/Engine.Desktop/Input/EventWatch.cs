using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using static Engine.Desktop.Sdl;

namespace Engine.Desktop;

/// <summary>
/// Collects what SDL reports, on whichever thread that happens, until the main thread asks for it.
/// MonoGame's own mouse and touch states would miss clicks shorter than a frame, and all fingers.
/// </summary>
sealed unsafe class EventWatch : IDisposable
{
    readonly Lock gate = new();
    readonly GCHandle self;
    List<SdlEvent> collected = [], taken = [];

    public EventWatch()
    {
        self = GCHandle.Alloc(this);
        SDL_AddEventWatch(&Happened, GCHandle.ToIntPtr(self));
    }

    /// <summary>What happened up to now, valid until the next call.</summary>
    public ReadOnlySpan<SdlEvent> Take()
    {
        SDL_PumpEvents();
        taken.Clear();
        lock (gate) (taken, collected) = (collected, taken);
        return CollectionsMarshal.AsSpan(taken);
    }

    public void Dispose()
    {
        SDL_DelEventWatch(&Happened, GCHandle.ToIntPtr(self));
        self.Free();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Happened(nint state, SdlEvent* happened)
    {
        var watch = (EventWatch)GCHandle.FromIntPtr(state).Target!;
        lock (watch.gate) watch.collected.Add(*happened);
        return 1;
    }
}
