using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Wheelhouse.Frame;

namespace Wheelhouse.Usage;

/// <summary>
/// Keeps each usage record as a line of a file that the user can read and delete. As the consent promises, it sends nothing,
/// and notes nothing by which a user or a machine could be identified.
/// </summary>
public sealed class UsageFile : IAnalyticsLibrary
{
    GrowingFile? file;
    string version = "", language = "", country = "";

    /// <summary>Call it every frame: what was added since the last one is written at once.</summary>
    public void Write() => file?.Write();

    public void AnalyticsInitialize(string folder, string appId, string appKey) => file = new(Path.Combine(folder, "usage.jsonl"));

    public void AnalyticsUninitialize()
    {
        Write();
        file = null;
    }

    public void AnalyticsSetAppVersion(string version) => this.version = version;
    public void AnalyticsSetAppLanguage(string language) => this.language = language;
    public void AnalyticsSetCountryInfo(string name, string code) => country = code;

    public void AnalyticsAdd(string name, string? attributes, ZurAzeraruduType type) => file?.Add(JsonConvert.SerializeObject(new
    {
        time = Application.Current.Scene.Now,
        id = name,
        attributes = new JRaw(attributes ?? "{}"),
        version,
        language,
        country,
    }) + "\n");

    // Only an upload would need these
    public void AnalyticsSetDebugEnabled(bool enabled) { }
    public void AnalyticsSetFlavor(string flavor) { }
    public void AnalyticsSetUUID(string uuid) { }
    public void AnalyticsSetDeviceInfo(string brand, string model, string size, string osType, string osVersion) { }
    public void AnalyticsSetUserToken(string token) { }
    public void AnalyticsSetAppChannel(string channel) { }
    public void AnalyticsSetUploadStatusCallback(Action<ZurAzeraruduUploadStatus, string>? callback) { }
    public void AnalyticsStartUploadWithTimeInterval(int seconds, int maxCount) { }
    public void AnalyticsStopUpload() { }
}
