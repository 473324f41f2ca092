using Engine;
using Wheelhouse.Battle;

namespace Wheelhouse.Workbench;

/// <summary>Lets a script meet other programs: its application gets the machine's ports, and its frames take their real time.</summary>
static class Live
{
    public static Headless Begin(Headless use)
    {
        Outside.Current.Rooms = new UdpNetwork();
        var pace = new PeriodicTimer(Headless.FrameTime);   // ticks that were missed are not made up, as in a window that falls behind
        return new(use.Scene, step: () =>
        {
            pace.WaitForNextTickAsync().AsTask().GetAwaiter().GetResult();
            use.Run();
        });
    }
}
