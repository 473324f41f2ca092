using System.Formats.Tar;
using Engine;

namespace Wheelhouse.Maintenance;

/// <summary>Packs the files of a release into the tar archive that the robot takes, beside the main thread and one at a time.</summary>
public sealed class FirmwarePacker
{
    /// <summary>The bytes of a record of the archive: 20 blocks of 512.</summary>
    const int RecordBytes = 10240;

    readonly SemaphoreSlim turn = new(1);
    CancellationTokenSource? packing;

    /// <summary>Replaces the package. A packing that is still under way is stopped.</summary>
    /// <param name="done">On the main thread, with what went wrong, if anything; not after a stop.</param>
    public void StartTar(string folder, string package, Action<Exception?> done)
    {
        Stop();
        packing = new();
        var stop = packing.Token;
        Application.Current.Scene.WorkAsync(() => Pack(folder, package, stop), work =>
        {
            if (!stop.IsCancellationRequested) done(work.Error);
        });
    }

    public void Stop() => packing?.Cancel();

    async Task<bool> Pack(string folder, string package, CancellationToken stop)
    {
        await turn.WaitAsync(stop);   // a stopped one may not have closed the file yet
        try
        {
            await Write(folder, package, stop);
            return true;
        }
        catch
        {
            File.Delete(package);
            throw;
        }
        finally
        {
            turn.Release();
        }
    }

    static async Task Write(string folder, string package, CancellationToken stop)
    {
        await using var file = File.Create(package);
        await using (var tar = new TarWriter(file, TarEntryFormat.Gnu, leaveOpen: true))
        {
            foreach (string path in Directory.GetFiles(folder).Where(FirmwareUtils.CanCopy))
                await tar.WriteEntryAsync(path, Path.GetFileName(path), stop);
        }
        file.SetLength((file.Length + RecordBytes - 1) / RecordBytes * RecordBytes);
    }
}
