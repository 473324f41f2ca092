namespace Wheelhouse.Workbench;

/// <summary>A line to the firmware service that breaks once, in the middle of one of the files.</summary>
/// <param name="file">Which of the files, counted from 0.</param>
/// <param name="fraction">How much of it gets through.</param>
sealed class CutDownload(int file, double fraction) : DelegatingHandler
{
    int files;

    /// <summary>How many bytes got through; null until the cut.</summary>
    public long? CutAt { get; private set; }

    /// <summary>The byte from which the rest of a file was asked for.</summary>
    public long? ResumedAt { get; private set; }

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken stop)
    {
        var reply = await base.SendAsync(request, stop);
        if (request.RequestUri!.AbsolutePath != "/getfile/firmware") return reply;
        if (request.Headers.Range?.Ranges.First().From is > 0 and var from) ResumedAt = from;
        if (Interlocked.Increment(ref files) - 1 != file) return reply;

        byte[] whole = await reply.Content.ReadAsByteArrayAsync(stop);
        CutAt = (long)(whole.Length * fraction);
        var cut = new StreamContent(new BreakingStream(whole[..(int)CutAt]));
        foreach (var (name, values) in reply.Content.Headers) cut.Headers.Add(name, values);
        reply.Content = cut;
        return reply;
    }

    /// <summary>Fails where it would end.</summary>
    sealed class BreakingStream(byte[] bytes) : MemoryStream(bytes)
    {
        public override int Read(byte[] buffer, int offset, int count) =>
            Position < Length ? base.Read(buffer, offset, count) : throw new IOException("The connection was reset");
    }
}
