/*
 * Serves a module from a loopback socket and takes it through download, hashing and packing. The
 * download is judged against a plain copy from the same server, so that the speed of the machine
 * largely cancels out; the other two are judged by the longest frame while they run. Until and
 * LongestFrame step the scene until a callback sets their flag. The order matters, since hashing
 * and packing read the file that the downloads leave.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using Engine;
using Wheelhouse.Frame;
using Wheelhouse.Maintenance;

namespace Wheelhouse.Workbench;

/// <summary>Measures a module as large as a real one on its way from a socket into the package.</summary>
sealed class FirmwareBench : IBenchCaseList
{
    const int Megabytes = 200;

    public IEnumerable<BenchCase> Cases => [new("firmware", "downloads, hashes and packs a module of 200 MB", LargeModule)];

    static Figure[] LargeModule(ToolOptions options) => Session.WithoutWindow<Figure[]>(options, use =>
    {
        use.ToMenu();
        use.Seconds(3);
        // Port 0 lets the system choose a free one, so the address can be read only after Start.
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        // Not awaited, because it loops until the listener is disposed at the end of this method.
        _ = Serve(listener);
        string address = $"http://{listener.LocalEndpoint}/", folder = Directory.CreateDirectory(Common.DataPath + "Large").FullName;
        string module = Path.Combine(folder, "module.bin");

        double plain = Measure.MedianMs(3, () => Until(use, done => use.Scene.WorkAsync(() => Copy(address, module), _ => done())));
        long before = GC.GetTotalAllocatedBytes();
        double download = Measure.MedianMs(3, () => Until(use, done =>
            FirmwareDownlaodFile.Instance.StartDownload(address, module, [])!.RegisteCompleteBack(_ => done())));
        // Bytes of all threads, server and scene included, divided by three runs and a million:
        // 48,000,000 bytes would give 16 MB.
        double allocated = (GC.GetTotalAllocatedBytes() - before) / 3e6;
        double hashing = LongestFrame(use, done => use.Scene.Work(() => FilesHelper.md5file(module), _ => done()));
        // The archive lies beside the folder, not in it, so it doesn't become part of what is
        // packed.
        double packing = LongestFrame(use, done => new FirmwarePacker().StartTar(folder, folder + ".tar", _ => done()));
        return
        [
            new("firmware: download against a plain copy, times", download / plain, 2),
            new("firmware: allocated by the download, MB", allocated, 16),
            new("firmware: longest frame while hashing, ms", hashing, 16),
            new("firmware: longest frame while packing, ms", packing, 16),
        ];
    });

    static void Until(Headless use, Action<Action> start)
    {
        bool done = false;
        use.InFrame(() => start(() => done = true));
        while (!done) use.Run();
    }

    /// <summary>Steps the scene itself, since a headless frame would wait for the work.</summary>
    static double LongestFrame(Headless use, Action<Action> start)
    {
        bool done = false;
        // The call that starts the work counts as a frame too, as it blocks this thread. The waits
        // of up to 16 ms between steps aren't timed.
        double longest = Measure.Time(() => start(() => done = true)).TotalMilliseconds;
        while (!SpinWait.SpinUntil(() => done, millisecondsTimeout: 16))
            longest = Math.Max(longest, Measure.Time(() => use.Scene.Step()).TotalMilliseconds);
        return longest;
    }

    static async Task<bool> Copy(string address, string path)
    {
        using var client = new HttpClient(new SocketsHttpHandler { UseProxy = false });
        await using var file = File.Create(path);
        await (await client.GetStreamAsync(new Uri(address))).CopyToAsync(file);
        return true;
    }

    static async Task Serve(TcpListener listener)
    {
        byte[] megabyte = new byte[1 << 20];
        while (true)
        {
            using var client = await listener.AcceptTcpClientAsync();
            var stream = client.GetStream();
            // 200 << 20 is 209,715,200 bytes, just what the loop below sends. As an int this holds
            // up to 2047 MB.
            string head = $"HTTP/1.1 200 OK\r\nConnection: close\r\nContent-Length: {Megabytes << 20}\r\n\r\n";
            await stream.WriteAsync(Encoding.ASCII.GetBytes(head));
            for (int i = 0; i < Megabytes; i++) await stream.WriteAsync(megabyte);
            await stream.CopyToAsync(Stream.Null);   // closing with the request unread would reset the connection
        }
    }
}
