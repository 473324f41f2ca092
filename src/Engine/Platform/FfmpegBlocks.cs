namespace Engine;

/// <summary>
/// Reads what "ffmpeg" writes in blocks of one size, on a thread of its own and a few blocks ahead of the main thread.
/// Reading counts as work of the scene, so that the clock of a test never runs ahead of it.
/// </summary>
sealed class FfmpegBlocks : IDisposable
{
    readonly object gate = new();
    readonly Scene scene;
    readonly byte[][] buffers;
    readonly Thread thread;
    Ffmpeg? running;
    volatile int filled, taken;
    volatile bool ended;
    bool busy, closed;

    /// <param name="before">The reader that had the same buffers; this one begins once that has let go of them.</param>
    public FfmpegBlocks(Scene scene, string[] arguments, byte[][] buffers, FfmpegBlocks? before = null)
    {
        (this.scene, this.buffers) = (scene, buffers);
        SetBusy(true);
        thread = new(() =>
        {
            before?.Wait();
            before = null;
            try { Read(arguments); }
            catch (IOException error) { Error = error; }
            lock (gate)
            {
                ended = true;
                SetBusy(false);
            }
        });
        thread.IsBackground = true;
        thread.Start();
    }

    /// <summary>Blocks that are read and not yet taken.</summary>
    public int Ready => filled - taken;

    public int Taken => taken;

    /// <summary>The oldest of those that are ready.</summary>
    public byte[] Next => buffers[taken % buffers.Length];

    /// <summary>No block is left and none will come.</summary>
    public bool Exhausted => ended && Ready == 0;

    public IOException? Error { get; private set; }

    /// <summary>Gives the buffer of <see cref="Next"/> back to be filled again.</summary>
    public void Take()
    {
        lock (gate)
        {
            taken++;
            Wake();
        }
    }

    public void Dispose()
    {
        lock (gate)
        {
            closed = true;
            running?.Kill();
            Wake();
        }
    }

    /// <summary>Holds the calling thread until the program has ended.</summary>
    public void Wait() => thread.Join();

    void Read(string[] arguments)
    {
        using var program = new Ffmpeg(arguments);
        lock (gate)
        {
            running = program;
            if (closed) program.Kill();
        }
        try
        {
            while (FreeBuffer() is { } buffer && program.Output.ReadAtLeast(buffer, buffer.Length, false) == buffer.Length) filled++;
            program.Wait();
        }
        finally
        {
            lock (gate) running = null;
        }
    }

    byte[]? FreeBuffer()
    {
        lock (gate)
        {
            while (!closed && Ready == buffers.Length)
            {
                SetBusy(false);
                Monitor.Wait(gate);
            }
            return closed ? null : buffers[filled % buffers.Length];
        }
    }

    void Wake()
    {
        SetBusy(!ended);
        Monitor.Pulse(gate);
    }

    void SetBusy(bool now)
    {
        if (busy != now) scene.CountWork(now ? 1 : -1);
        busy = now;
    }
}
