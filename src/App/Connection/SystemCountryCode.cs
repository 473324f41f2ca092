/*
 * Sends the country code to the real robot from two triggers, the air link report and the country
 * manager's event. Both end in OnCountryCodeChanged, which stays silent while mConnected is false;
 * the next link then sends the code that holds by that time.
 */
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.Services;

namespace Wheelhouse.Connection;

/// <summary>Tells the robot which country's radio rules hold: on every link, and when the country changes.</summary>
public sealed class SystemCountryCode : ISystem
{
    bool mConnected;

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
        // A failed report counts as no link. The flag must be set before the call below, or a new
        // link would send nothing.
        mConnected = report.Succeeded && report.Value.BoolValue;
        OnCountryCodeChanged(Country.CountryCode);
    }

    void OnCountryCodeChanged(string code)
    {
        if (mConnected) RealController.Instance?.SendCountryCode(code);
    }
}
