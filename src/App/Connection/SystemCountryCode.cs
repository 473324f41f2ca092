using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;

namespace Wheelhouse.Connection;

/// <summary>Tells the robot which country's radio rules hold: on every link, and when the country changes.</summary>
public sealed class SystemCountryCode : ISystem
{
    bool connected;

    static ZylCountryCodeManager Country => ZylCountryCodeManager.defaultManager;

    public void start()
    {
        Country.OnCountryCodeChanged += OnCountryCodeChanged;
        ZylCommandController.Instance.StartListeningOnKey(ZylKeys.ZylAirLinkConnection, this, OnAirLink, fetch: true);
    }

    public void stop()
    {
        Country.OnCountryCodeChanged -= OnCountryCodeChanged;
        ZylCommandController.Instance.StopListening(this);
    }

    void OnAirLink(ZylResult report)
    {
        connected = report.Succeeded && report.Value.BoolValue;
        OnCountryCodeChanged(Country.CountryCode);
    }

    void OnCountryCodeChanged(string code)
    {
        if (connected) RealController.Instance?.SendCountryCode(code);
    }
}
