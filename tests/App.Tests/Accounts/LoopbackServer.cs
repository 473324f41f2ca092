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
    public LoopbackServer(string body, string head = "200 OK")
    {
        listener.Start();
        _ = Task.Run(async () =>
        {
            for (; ; )
            {
                using var client = await listener.AcceptTcpClientAsync();
                using var stream = client.GetStream();
                Heard.Enqueue(await Read(new(stream)));
                await stream.WriteAsync(Encoding.ASCII.GetBytes(
                    $"HTTP/1.1 {head}\r\nConnection: close\r\nContent-Length: {body.Length}\r\n\r\n{body}"));
            }
        });
    }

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
        return head + new string(body);
    }
}
