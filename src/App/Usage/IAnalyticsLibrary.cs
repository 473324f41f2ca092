namespace Wheelhouse.Usage;

/// <summary>The library that keeps usage records. Ours is <see cref="UsageFile"/>.</summary>
public interface IAnalyticsLibrary
{
    void AnalyticsInitialize(string folder, string appId, string appKey);
    void AnalyticsUninitialize();

    void AnalyticsSetDebugEnabled(bool enabled);
    void AnalyticsSetFlavor(string flavor);
    void AnalyticsSetUUID(string uuid);
    void AnalyticsSetDeviceInfo(string brand, string model, string size, string osType, string osVersion);
    void AnalyticsSetAppVersion(string version);
    void AnalyticsSetAppLanguage(string language);
    void AnalyticsSetUserToken(string token);
    void AnalyticsSetCountryInfo(string name, string code);
    void AnalyticsSetAppChannel(string channel);

    /// <param name="callback">Given each step of an upload, and a message about it.</param>
    void AnalyticsSetUploadStatusCallback(Action<ZurAzeraruduUploadStatus, string>? callback);
    void AnalyticsStartUploadWithTimeInterval(int seconds, int maxCount);
    void AnalyticsStopUpload();

    /// <param name="attributes">A JSON object of texts.</param>
    void AnalyticsAdd(string name, string? attributes, ZurAzeraruduType type);
}

/// <summary>The kinds of records.</summary>
public enum ZurAzeraruduType { Statistics, CrashReport, FirmwareLog }

/// <summary>The steps of an upload.</summary>
public enum ZurAzeraruduUploadStatus
{
    SessionInitStarted,
    SessionInitSucceeded,
    SessionInitFailed,
    ItemsUploadStarted,
    ItemsUploadSucceeded,
    ItemsUploadFailed,
}
