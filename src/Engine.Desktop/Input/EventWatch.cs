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

    /// <summary>What an input method is composing.</summary>
    string composed = "";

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
        PutTextBeforeKeys();
        return CollectionsMarshal.AsSpan(taken);
    }

    public void Dispose()
    {
        SDL_DelEventWatch(&Happened, GCHandle.ToIntPtr(self));
        self.Free();
    }

    /// <summary>
    /// On Linux a key that ends a composition, such as a blank after a Korean syllable, is reported before the text that it ended.
    /// </summary>
    void PutTextBeforeKeys()
    {
        int key = composed.Length > 0 ? taken.FindIndex(static happened => happened.Type == SdlEventType.KeyDown) : -1;
        for (int i = 0; i < taken.Count; i++)
        {
            var happened = taken[i];
            if (happened.Type == SdlEventType.TextEditing)
            {
                composed = InputFeed.Read(happened.Text.Text);
            }
            else if (happened.Type == SdlEventType.TextInput && key >= 0 && i > key)
            {
                // What a key types itself follows it at once
                if (taken[i - 1].Type == SdlEventType.KeyDown && InputFeed.Read(happened.Text.Text) != composed) continue;
                taken.RemoveAt(i);
                taken.Insert(key++, happened);
            }
        }
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Happened(nint state, SdlEvent* happened)
    {
        var watch = (EventWatch)GCHandle.FromIntPtr(state).Target!;
        lock (watch.gate) watch.collected.Add(*happened);
        return 1;
    }
}
