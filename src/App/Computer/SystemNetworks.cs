using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;

namespace Wheelhouse.Computer;

/// <summary>Asks the system's Wi-Fi beside the main thread and answers on it. Without one there are no networks and no cable.</summary>
sealed class SystemNetworks
{
    const float PollSeconds = 2;

    readonly Scene application;
    readonly Outside outside = Outside.Current;
    IReadOnlyList<WiFiNetwork> listed = [];

    /// <summary>The network that the system was on at the last look.</summary>
    WiFiNetwork? seen;
    Work? networkLook, cableLook;

    /// <summary>Counts joins, so that a look from before one isn't taken for a change.</summary>
    int joins;

    /// <param name="needsCable">Whether the link depends on the cable, which is then watched.</param>
    public SystemNetworks(Scene application, Func<bool> needsCable)
    {
        this.application = application;
        application.Tasks.Run(Poll(needsCable));
    }

    public event Action<WiFiNetwork?>? NetworkChanged;
    public event Action? CableChanged;

    /// <summary>Whether changes of the system's network are watched and told.</summary>
    public bool Follows { get; set; }

    /// <summary>Whether a network cable was plugged in at the last look.</summary>
    public bool HasCable { get; private set; }

    public void List(Action<IReadOnlyList<WiFiNetwork>> done) => Ask(wifi => wifi.List(), [], networks =>
    {
        listed = networks;
        done(networks);
    });

    /// <param name="done">Gets the network if it was joined.</param>
    public void Join(WiFiSelection selection, Action<WiFiNetwork?> done)
    {
        if (listed.FirstOrDefault(one => one.Name == selection.Name) is not { } network) done(null);
        else if (network.IsCurrent) End(network);
        else Ask(wifi => wifi.Join(network, selection.UsesSaved ? null : selection.Password) ? network : null, null, End);

        void End(WiFiNetwork? joined)
        {
            joins++;
            if (joined is not null) See(joined);
            done(joined);
        }
    }

    /// <summary>Opens the system's Wi-Fi settings. From then on the application goes where the user takes the system.</summary>
    public void OpenSettings(Action otherwise) => Ask(wifi => (Network: wifi.Current(), Opened: wifi.OpenSettings()), default, result =>
    {
        if (!Follows) See(result.Network);
        Follows = true;
        if (!result.Opened) otherwise();
    });

    public void LookForCable()
    {
        if (outside.WiFi is null || cableLook is { Done: false }) return;
        cableLook = Ask(wifi => wifi.HasCable(), false, found =>
        {
            if (found == HasCable) return;
            HasCable = found;
            CableChanged?.Invoke();
        });
    }

    IEnumerator<Wait> Poll(Func<bool> needsCable)
    {
        while (true)
        {
            yield return Wait.Seconds(PollSeconds);
            if (outside.WiFi is null) continue;
            if (needsCable()) LookForCable();
            if (Follows && networkLook is not { Done: false }) LookForNetwork();
        }
    }

    void LookForNetwork()
    {
        int before = joins;
        networkLook = Ask(wifi => wifi.Current(), null, network =>
        {
            if (!Follows || before != joins || network?.Name == seen?.Name) return;
            See(network);
            NetworkChanged?.Invoke(network);
        });
    }

    void See(WiFiNetwork? network)
    {
        seen = network;
        listed = [.. listed.Select(one => one with { IsCurrent = one.Name == network?.Name })];
    }

    Work Ask<T>(Func<ISystemWiFi, T> question, T otherwise, Action<T> done)
    {
        var wifi = outside.WiFi;
        return application.Work(() => wifi is null ? otherwise : question(wifi), work =>
        {
            if (work.Error is { } error) Debuger.LogWarning($"The system's Wi-Fi fails: {error.Message}");
            done(work.Error is null ? work.Result : otherwise);
        });
    }
}
