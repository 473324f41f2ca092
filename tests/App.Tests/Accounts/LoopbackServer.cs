using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace App.Tests.Accounts;

/// <summary>A real HTTP server on a free port of this machine.</summary>
sealed class LoopbackServer : IDisposable
{
    readonly TcpListener listener = new(IPAddress.Loopback, 0);

    public string Address => $"http://{listener.LocalEndpoint}";

    /// <summary>Each request as it came: first line, headers, body.</summary>
    public ConcurrentQueue<string> Heard { get; } = [];

    /// <param name="head">Status and headers of every answer.</param>
    public LoopbackServer(string body, string head = "200 OK") : this(_ => Task.FromResult(Answer(head, Encoding.ASCII.GetBytes(body)))) { }

    /// <param name="answer">Given a request as it came, tells all that is sent before the connection closes.</param>
    public LoopbackServer(Func<string, Task<byte[]>> answer)
    {
        listener.Start();
        _ = Task.Run(async () =>
        {
            for (; ; )
            {
                using var client = await listener.AcceptTcpClientAsync();
                using var stream = client.GetStream();
                string request = await Read(new(stream));
                Heard.Enqueue(request);
                await stream.WriteAsync(await answer(request));
            }
        });
    }

    public static byte[] Answer(string head, byte[] body) =>
        [.. Encoding.ASCII.GetBytes($"HTTP/1.1 {head}\r\nConnection: close\r\nContent-Length: {body.Length}\r\n\r\n"), .. body];

    public void Dispose() => listener.Dispose();

    static async Task<string> Read(StreamReader reader)
    {
        string head = "";
        char[] body = [];
        while (await reader.ReadLineAsync() is { Length: > 0 } line)
        {
            head += line + "\n";
            if (line.Split(": ") is ["Content-Length", var length]) body = new char[int.Parse(length)];
        }
        if (body.Length > 0) await reader.ReadBlockAsync(body);
        return head + (head.Contains("Transfer-Encoding: chunked") ? await ReadChunks(reader) : new string(body));
    }

    /// <summary>For a body without line breaks, as a form is: each chunk is a line with its length, then a line of its own.</summary>
    static async Task<string> ReadChunks(StreamReader reader)
    {
        string body = "";
        for (bool more = true; more; body += await reader.ReadLineAsync()) more = await reader.ReadLineAsync() is not ("0" or null);
        return body;
    }
}
