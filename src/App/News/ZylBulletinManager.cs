/*
 * Holds the makers' notices as one list per language, all in mBulletins. OnCreate fills it from
 * the copy kept in the preferences, so there is something to show before any reply. OnStart then
 * waits for the network, and a good reply goes through ParseServerData and Read to
 * OnFetchCompleted, which replaces the whole dictionary, carries the read marks over and stops
 * listening to the network. Whatever changes the notices or their marks ends with Save, so that
 * the kept copy follows the one in memory.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using Wheelhouse.Services;

namespace Wheelhouse.News;

/// <summary>The makers' notices. They are fetched once a run, as soon as the internet is there, and kept for the time without it.</summary>
public sealed class ZylBulletinManager : BridgeComponent<ZylBulletinManager>
{
    /// <summary>
    /// The group's name serves twice: it is sent with the request, and it is the key under "data"
    /// where the reply holds the notices.
    /// </summary>
    const string kBulletinNamespace = "Bulletin", kBulletingCacheKey = "4e0ec5fe-ae7a-7acf14e36d80";
    const ZylBulletinEnvironment mEnvironment = ZylBulletinEnvironment.PROD;

    readonly ZylNetworkManager mNetwork = ZylNetworkManager.DefaultManager;
    Dictionary<ZylLanguageType, List<ZylBulletin>> mBulletins = [];

    public static ZylBulletinManager DefaultManager => Instance;

    /// <summary>Told of a language whose notices have changed, or of one that was read.</summary>
    public event Action<ZylLanguageType, List<ZylBulletin>>? OnBulltinUpdated;

    protected override void OnCreate()
    {
        base.OnCreate();
        string cache = ZylPlayerPrefs.GetString(kBulletingCacheKey);
        if (cache == "") return;
        try
        {
            // Kept notices may have run out since they were saved, so each list is sorted and
            // cleared again. The field is set only once all of this has worked; a failure leaves
            // it empty.
            var lists = JsonConvert.DeserializeObject<Dictionary<ZylLanguageType, List<ZylBulletin>>>(cache) ?? [];
            foreach (var list in lists.Values) Sort(list);
            mBulletins = lists;
        }
        catch (Exception)
        {
            Debuger.LogError("ZylBulletin LoadFromCache异常");
            // Without this, a text that can't be read would fail again at each start.
            ZylPlayerPrefs.DeleteKey(kBulletingCacheKey);
        }
    }

    protected override void OnStart()
    {
        // The event tells only of changes, so the present state is passed on by hand for a network
        // that is already there.
        mNetwork.OnReachabilityChanged += OnReachabilityChanged;
        OnReachabilityChanged(mNetwork.InternetReachable);
    }

    /// <summary>The notices in a language, the newest first.</summary>
    public List<ZylBulletin> GetBulletins(ZylLanguageType language) => mBulletins.GetValueOrDefault(language) ?? [];

    /// <summary>Marks a notice as read, in all languages and for good.</summary>
    public void SetHasRead(ZylBulletin bulletin)
    {
        if (bulletin.HasRead) return;
        foreach (var (language, list) in mBulletins)
        {
            // Equality goes by GUID alone, which is how a notice clicked in one language is found
            // in the others. The handlers get the manager's own list, not a copy.
            if (list.Find(bulletin.Equals) is not { } same) continue;
            same.HasRead = true;
            OnBulltinUpdated?.Invoke(language, list);
        }
        Save();
    }

    /// <summary>Asks the service for one group of notices. The handler gets the text of a good reply, and no call without one.</summary>
    public void FetchBulletinsData(string group, Action<string>? handler) => CloudControl.Ask(mEnvironment, group, handler);

    void OnReachabilityChanged(bool reachable)
    {
        // Runs at each return of the network until a good reply has come, so a failed request is
        // tried again at the next change.
        if (reachable) FetchBulletinsData(kBulletinNamespace, ParseServerData);
    }

    void ParseServerData(string reply)
    {
        try
        {
            // A reply without content or without a result ends here, and one with a code other
            // than 0 is only logged. In these cases the notices stay as they were and the network
            // is still listened to.
            if (reply is "" or "null") return;
            var read = JObject.Parse(reply);
            if (read["result"] is null) return;
            if ($"{read.SelectToken("result.code")}" == "0")
                OnFetchCompleted(Read(read.SelectToken($"data.{kBulletinNamespace}") as JObject ?? []));
            else Debuger.LogError($"[VTL][Bulletin]: Result Error: {read.SelectToken("result.message") ?? "error"}");
        }
        catch (JsonException error)
        {
            Debuger.LogError($"[VTL][Bulletin] Bulletin Parse Error: {error.Message}");
        }
    }

    static Dictionary<ZylLanguageType, List<ZylBulletin>> Read(JObject notices)
    {
        // Every language gets a list, if only an empty one, so the lookups below can't fail and
        // OnFetchCompleted reaches languages that have lost their last notice.
        var lists = Enum.GetValues<ZylLanguageType>().ToDictionary(language => language, _ => new List<ZylBulletin>());
        foreach (var (name, notice) in notices)
        {
            Debuger.Log($"[VTL][Bulletin]: Bulletin Name = {name}  Value = {notice}");
            try
            {
                // ToArray reads all languages of a notice before the first is added, so one with a
                // broken part is left out whole. Contains compares GUIDs: where a notice has both
                // "cn" and "zh", "cn" comes first and is kept.
                foreach (var bulletin in ZylBulletin.FromString($"{notice}").ToArray())
                    if (!lists[bulletin.Language].Contains(bulletin)) lists[bulletin.Language].Add(bulletin);
            }
            catch (Exception error) when (error is JsonException or FormatException or OverflowException or ArgumentException)
            {
                // A bad notice costs only itself; the loop goes on with the next.
                Debuger.LogError($"[VTL][Bulletin] Bulletin[{name}] Parse Error: {error.Message}");
            }
        }
        return lists;
    }

    void OnFetchCompleted(Dictionary<ZylLanguageType, List<ZylBulletin>> lists)
    {
        mNetwork.OnReachabilityChanged -= OnReachabilityChanged;
        var before = mBulletins;
        // Set before the handlers are called, so that one which asks GetBulletins gets the new
        // notices.
        mBulletins = lists;
        foreach (var (language, list) in lists)
        {
            // Notices built from a reply start as unread, so the marks are taken from the old list
            // by GUID.
            foreach (var known in before.GetValueOrDefault(language) ?? [])
                if (known.HasRead && list.Find(known.Equals) is { } same) same.HasRead = true;
            Sort(list);
            OnBulltinUpdated?.Invoke(language, list);
        }
        Save();
    }

    /// <summary>The newest first, without those whose time is over.</summary>
    static void Sort(List<ZylBulletin> list)
    {
        ulong now = ZylHelper.UTCTimeFrom1970InSeconds;
        // A notice that expires in this very second is already out. The list is changed in place.
        list.RemoveAll(bulletin => bulletin.ExpiredDate <= now);
        // Comparing b with a puts the highest date first: 100, 300, 200 becomes 300, 200, 100.
        list.Sort((a, b) => b.PublicDate.CompareTo(a.PublicDate));
    }

    void Save() => ZylPlayerPrefs.SetString(kBulletingCacheKey, JsonConvert.SerializeObject(mBulletins));
}
