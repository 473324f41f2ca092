using System.Runtime.CompilerServices;
using Wheelhouse.Frame;

namespace Wheelhouse.Maintenance;

/// <summary>An event with a number and a release, sent in every frame without allocating.</summary>
sealed class ProgressReport<T>(FUEventID key, FirmwareRelease release, FirmwareServerClient server) where T : struct
{
    readonly object?[] values = [default(T), release.version, release.Size, release.from, null];

    public void Send(T progress)
    {
        Unsafe.Unbox<T>(values[0]!) = progress;
        values[^1] = server.GetReleaseNote();
        EventMachine.SendEvent(key, values);
    }
}
