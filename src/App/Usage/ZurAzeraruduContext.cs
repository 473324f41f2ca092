/*
 * Ties one analytics library to the network, country, login and language events of the program.
 * ZurAzerarudu calls Initialize before each AddAnalytics, and only the first call does the work:
 * it starts the library, subscribes, and passes on the current values. From then on the handlers
 * store new values in mCommonInfo and hand them to the library, while reachability starts and
 * stops uploads. Uninitialize ends the library and removes the same four subscriptions; records
 * added after it are dropped until Initialize runs again.
 */
using Newtonsoft.Json;
using Wheelhouse.Accounts;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using Wheelhouse.Services;

namespace Wheelhouse.Usage;

/// <summary>Starts an analytics library, keeps it informed, and lets it upload only while the internet can be reached.</summary>
public sealed class ZurAzeraruduContext(IAnalyticsLibrary library)
{
    /// <summary>Seconds between two uploads, and the most records in one.</summary>
    const int kAnalyticsUploadInterval = 20, kAnalyticsUploadMaxCount = 20;

    readonly ZylNetworkManager mNetwork = ZylNetworkManager.DefaultManager;
    readonly ZylCountryCodeManager mCountries = ZylCountryCodeManager.defaultManager;
    bool mInitializd;

    public ZurAzeraruduCommonInfo mCommonInfo { get; } = new();

    public void Initialize()
    {
        if (mInitializd) return;
        mInitializd = true;
        // The library comes first, because the handlers called below pass their values straight to
        // it.
        StartLibrary();

        mNetwork.OnReachabilityChanged += OnReachabilityChanged;
        // A connection that is already up is passed on by hand, without waiting for a change;
        // while the network is still being tested, the start is left to the event.
        if (mNetwork is { NetworkTesting: false, InternetReachable: true }) OnReachabilityChanged(true);
        mCountries.OnCountryCodeChanged += OnCountryCodeChanged;
        // Called at once as well as on changes: UsageFile stamps each record with the country and
        // language it holds at that moment, so the first record would otherwise carry empty ones.
        OnCountryCodeChanged(mCountries.CountryCode);
        EventMachine.Register(CommonEventID.Event_Logic_LoginSucess, OnLoginSucess);
        OnLoginSucess();
        Languages.mListener += OnLanguageChanged;
        OnLanguageChanged();
    }

    public void Uninitialize()
    {
        if (!mInitializd) return;
        mInitializd = false;
        // UsageFile writes out what is still waiting, then lets go of its file.
        library.AnalyticsUninitialize();

        mNetwork.OnReachabilityChanged -= OnReachabilityChanged;
        mCountries.OnCountryCodeChanged -= OnCountryCodeChanged;
        EventMachine.Unregister(CommonEventID.Event_Logic_LoginSucess, OnLoginSucess);
        Languages.mListener -= OnLanguageChanged;
    }

    /// <summary>Dropped while the library is not started.</summary>
    public void AddAnalytics(string name, IReadOnlyDictionary<string, string>? attributes, ZurAzeraruduType type)
    {
        if (!mInitializd) return;
        // Null stays null here, and UsageFile then writes {} for it.
        string? json = attributes is null ? null : JsonConvert.SerializeObject(attributes);
        library.AnalyticsAdd(name, json, type);
        Debuger.Log($"[VTL] Add Analytics, Name = {name},jvalue:{json}");
    }

    void StartLibrary()
    {
        string folder = Path.Combine(Common.GetPersistentDataPath, "data");   // the library makes it when it first writes
        Debuger.Log($"Analytics: Database Path: {folder}");
        library.AnalyticsInitialize(folder, Configuration.Current.AnalyticsAppId, Configuration.Current.AnalyticsAppKey);
        library.AnalyticsSetDebugEnabled(false);
        library.AnalyticsSetFlavor("Release");
        library.AnalyticsSetUUID(mCommonInfo.UUID);
        library.AnalyticsSetDeviceInfo(mCommonInfo.Brand, mCommonInfo.Model, mCommonInfo.Size, mCommonInfo.OSType, mCommonInfo.OSVersion);
        library.AnalyticsSetAppVersion(mCommonInfo.Version);
        library.AnalyticsSetAppChannel(mCommonInfo.Channel);
        PrintCommonInfo();
    }

    void OnReachabilityChanged(bool reachable)
    {
        Debuger.Log(reachable ? "[VTL] Start Post Analytics... " : "[VTL] Stop Post Analytics...  ");
        if (reachable) library.AnalyticsStartUploadWithTimeInterval(kAnalyticsUploadInterval, kAnalyticsUploadMaxCount);
        else library.AnalyticsStopUpload();
    }

    void OnCountryCodeChanged(string code)
    {
        // An empty code keeps the last known country instead of wiping it.
        if (code == "") return;
        mCommonInfo.Country = ZylCountryCodeManager.NameOf(code);
        mCommonInfo.CountryCode = code;
        library.AnalyticsSetCountryInfo(mCommonInfo.Country, code);
        PrintCommonInfo();
    }

    void OnLoginSucess()
    {
        // A missing or empty token changes nothing, so Initialize can call this before anyone has
        // logged in.
        if (AccountManager.Instance.GetCurrentToken() is not { Length: > 0 } token) return;
        mCommonInfo.Token = token;
        library.AnalyticsSetUserToken(token);
        PrintCommonInfo();
    }

    void OnLanguageChanged()
    {
        mCommonInfo.Language = $"{Languages.CurrentLanguageType}";
        library.AnalyticsSetAppLanguage(mCommonInfo.Language);
        PrintCommonInfo();
    }

    void PrintCommonInfo()
    {
        const string Rule = "[VTL] CommonInfo: ******************************** ";
        Debuger.Log(Rule);
        // Printable leaves out the token, so OnLoginSucess can print right after storing it
        // without the token reaching the log.
        foreach (var (name, value) in mCommonInfo.Printable) Debuger.Log($"[VTL] CommonInfo: {name}: {value}");
        Debuger.Log(Rule);
    }
}
