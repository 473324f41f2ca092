using System.Buffers;
using System.Collections.Concurrent;
using System.Diagnostics;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Engine;

/// <summary>
/// A headless browser as a child process, and the JSON messages to and from it. It opens no port, and ends when its pipe closes.
/// Reading and writing have a thread each; replies and events arrive on the main thread.
/// </summary>
sealed class DevToolsPipe : IDisposable
{
    /// <summary>The browser reads descriptor 3 and writes 4, and a child process can only be given 0 to 2.</summary>
    const string Redirection = "exec \"$0\" \"$@\" 3<&0 4>&1 </dev/null >/dev/null 2>&1";

    static readonly string[] flags =
    [
        "--headless", "--remote-debugging-pipe", "--disable-gpu", "--disable-quic", "--no-first-run", "--disable-background-networking",
        "--disable-component-update", "--disable-sync", "--disable-renderer-backgrounding", "--disable-background-timer-throttling",
        "--disable-ipc-flooding-protection",
        "--password-store=basic",   // a desktop's keyring would ask the user to open it
    ];

    /// <summary>A number that is none makes the browser refuse the message, and does no more harm.</summary>
    static readonly JsonSerializerOptions anyNumber = new() { NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals };

    readonly Scene scene;
    readonly Process process;
    readonly BlockingCollection<Dictionary<string, object>> outgoing = [];
    readonly Dictionary<int, Action<JsonElement?>> awaited = [];
    readonly ManualResetEventSlim gone = new();
    int lastId;
    bool closed;

    /// <summary>The browser tells of something: the session that it belongs to, its name and its parameters.</summary>
    public event Action<string?, string, JsonElement>? Event;

    /// <summary>The browser has ended by itself.</summary>
    public event Action? Died;

    public int ProcessId { get; }

    public DevToolsPipe(Scene scene, string program, string profile)
    {
        this.scene = scene;
        var start = new ProcessStartInfo("sh", ["-c", Redirection, program, .. flags, $"--user-data-dir={profile}"]);
        if (Environment.IsPrivilegedProcess) start.ArgumentList.Add("--no-sandbox");   // it refuses to start as root otherwise
        start.RedirectStandardInput = start.RedirectStandardOutput = true;
        process = Process.Start(start)!;
        ProcessId = process.Id;
        var (input, output) = (process.StandardInput.BaseStream, process.StandardOutput.BaseStream);
        new Thread(() => Write(input)) { IsBackground = true, Name = "Browser input" }.Start();
        new Thread(() => Read(output)) { IsBackground = true, Name = "Browser output" }.Start();
    }

    /// <param name="parameters">Are written on another thread, so they must not change afterwards.</param>
    /// <param name="reply">Gets the result; null when the browser refuses.</param>
    public void Send(string? sessionId, string method, object? parameters = null, Action<JsonElement?>? reply = null)
    {
        if (closed) return;
        var message = new Dictionary<string, object> { ["id"] = ++lastId, ["method"] = method };
        if (parameters is not null) message["params"] = parameters;
        if (sessionId is not null) message["sessionId"] = sessionId;
        if (reply is not null) awaited[lastId] = reply;
        outgoing.Add(message);
    }

    /// <summary>Ends the browser beside the main thread: its children are found only by looking through all processes.</summary>
    public void Dispose()
    {
        if (closed) return;
        closed = true;
        scene.Work(() =>
        {
            try { End(); }
            finally { gone.Set(); }
            return true;
        });
    }

    /// <summary>Returns when a browser that was told to end has gone, so that its profile can be deleted or used again.</summary>
    public void WaitForEnd() => gone.Wait();

    void End()
    {
        process.Kill(entireProcessTree: true);
        process.WaitForExit();
        outgoing.CompleteAdding();
        process.Dispose();
    }

    /// <summary>Also turns the messages into JSON here: the first one takes longer than a frame.</summary>
    void Write(Stream input)
    {
        try
        {
            using (input)
            {
                foreach (var message in outgoing.GetConsumingEnumerable())
                {
                    input.Write([.. JsonSerializer.SerializeToUtf8Bytes(message, anyNumber), 0]);
                    input.Flush();
                }
            }
        }
        catch (IOException) { }   // the reading thread reports the end
    }

    void Read(Stream output)
    {
        var message = new ArrayBufferWriter<byte>();
        byte[] buffer = new byte[1 << 16];
        try
        {
            using (output)
            {
                for (int count = output.Read(buffer); count > 0; count = output.Read(buffer))
                {
                    var rest = buffer.AsSpan(0, count);
                    for (int end = rest.IndexOf((byte)0); end >= 0; end = rest.IndexOf((byte)0))
                    {
                        message.Write(rest[..end]);
                        var parsed = JsonElement.Parse(message.WrittenSpan);
                        message.ResetWrittenCount();
                        scene.Post(() => Take(parsed));
                        rest = rest[(end + 1)..];
                    }
                    message.Write(rest);
                }
            }
        }
        catch (Exception error) when (error is IOException or JsonException) { }   // either way the browser is of no more use
        scene.Post(() =>
        {
            if (!closed) Died?.Invoke();
        });
    }

    void Take(JsonElement message)
    {
        if (closed) return;
        if (message.Text("method") is { } name) Event?.Invoke(message.Text("sessionId"), name, message.Member("params") ?? default);
        else if (message.Member("id") is { } id && awaited.Remove(id.GetInt32(), out var reply)) reply(message.Member("result"));
    }
}
