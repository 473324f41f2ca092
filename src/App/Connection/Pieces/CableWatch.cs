using Engine;

namespace Wheelhouse.Connection;

/// <summary>Asks every second whether this machine has a cable, as long as its node shows.</summary>
public sealed class CableWatch : Component
{
    /// <summary>Told at once, and then of every change.</summary>
    public event Action<bool>? Changed;

    protected override void OnEnable() => Run(IUpdateEthernetConnectivityStatus());

    IEnumerator<Wait> IUpdateEthernetConnectivityStatus()
    {
        for (bool? told = null; ;)
        {
            bool connected = WiFiSettings.Machine.GetEthernetConnectivity();
            if (connected != told) Changed?.Invoke(connected);
            told = connected;
            yield return Wait.Seconds(1);
        }
    }
}
