using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Computer;

namespace Wheelhouse.Virtual;

/// <summary>Reads a pairing code that has been on the screen long enough to be held before a camera, and follows it.</summary>
public sealed class PairingModule : RobotModule
{
    const int FramesToRead = 3 * 60;

    readonly ShownCode screen = ShownCode.Current;
    Bitmap? seen;
    int frames;

    WiFiModule WiFi => Get<WiFiModule>();

    internal override void OnUpdate()
    {
        if (seen != screen.Picture)
        {
            seen = screen.Picture;
            frames = 0;
        }
        if (seen is null || frames == FramesToRead || Get<LinkModule>().Interlock.IsBlocked) return;
        if (++frames == FramesToRead && PairingRequest.Read(seen) is { } request) Follow(request);
    }

    void Follow(PairingRequest request)
    {
        if (IsLinked && request == WiFi.Router) return;
        if (request.Name == MachineWiFi.RouterName)
            Join(request, request.Password == Configuration.Current.VirtualRouterPassword ? null : "robot_wrong_password");
        else WiFi.Machine.FindOnSystem(request.Name, network => Join(request, network is null ? "robot_no_network" : null));
    }

    /// <param name="obstacle">The text that says why it can't.</param>
    void Join(PairingRequest request, string? obstacle) =>
        Get<SpeakerModule>().Say(obstacle ?? (WiFi.JoinRouter(request) ? "robot_code_read" : "robot_no_port"), request.Name);
}
