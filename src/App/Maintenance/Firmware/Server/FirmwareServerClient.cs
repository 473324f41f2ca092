using Engine;
using Newtonsoft.Json.Linq;
using Wheelhouse.Accounts;
using Wheelhouse.Frame;
using Wheelhouse.Services;

namespace Wheelhouse.Maintenance;

/// <summary>Asks the firmware server for its endpoints, version lists and newest release, and keeps the replies in the cache.</summary>
public sealed class FirmwareServerClient(FirmwareCache cache)
{
    const float Seconds = 5;

    static readonly string[] endpointNames = ["config", "firm", "allfile", "test", "down"];

    readonly Scene mScene = Application.Current.Scene;
    readonly Dictionary<string, string> mFirmwareUpgradeAPIS = [];
    readonly Dictionary<ZylLanguageType, List<VersionFile>> mVersionFileDic = [];
    (ZylLanguageType Language, string Text)? mNote;

    /// <summary>Counts the checks, so that the replies to one that was given up are dropped.</summary>
    int mCheck;
    Action<FirmwareRelease?>? mFinish;

    /// <summary>The address of an endpoint. Null, with a line in the log, when the server has named none.</summary>
    public string? Endpoint(string name)
    {
        if (!mFirmwareUpgradeAPIS.TryGetValue(name, out string? address)) Debuger.LogWarning($"没有获取到{name}的api");
        return address;
    }

    /// <summary>The notes on the newest version, in the user's language. It is asked for in every frame of a download.</summary>
    public string GetReleaseNote()
    {
        var language = Languages.CurrentLanguageType;
        if (mNote?.Language != language) mNote = (language, Newest()?.Note(language) ?? "");
        return mNote.Value.Text;
    }

    public void SetVersionList(ZylLanguageType language, List<VersionFile> list)
    {
        mVersionFileDic[language] = list;
        mNote = null;
    }

    /// <param name="done">Called once, with the newest release or with null, unless the check is stopped.</param>
    public void LoadServerCfg(Action<FirmwareRelease?> done)
    {
        Stop();
        mFinish = done;
        GetAPI();
    }

    public void Stop() => mCheck++;

    /// <param name="done">Told whether any reply came.</param>
    public static void TestServerConnect(Action<bool> done)
    {
        Debuger.Log("测试服务器是否可以连接");
        ZylHttpService.Send(FirmwareForms.Post(FirmwareForms.DiscoveryAddress, FirmwareForms.Current.Discovery()), Seconds,
            work => done(work.Error is null));
    }

    /// <summary>The list of versions in a language; empty until the server or the cache has given one.</summary>
    public List<VersionFile> GetVersionFileListByLanguageType(ZylLanguageType language) => mVersionFileDic.GetValueOrDefault(language, []);

    VersionFile? Newest() => VersionFile.getHigestVersionFile(GetVersionFileListByLanguageType(Languages.CurrentLanguageType));

    void GetAPI()
    {
        Debuger.Log("开始获取API");
        Ask(FirmwareForms.DiscoveryAddress, FirmwareForms.Current.Discovery(), "解析数据错误", ParseConfigRespose, OnEndpoints);
    }

    /// <summary>The endpoints by their names; null for a reply that has none.</summary>
    static JObject? ParseConfigRespose(ZylHttpReply reply) => (JsonText.ParseOrNull(reply.Text) as JObject)?["apis"] as JObject;

    void OnEndpoints(JObject apis)
    {
        foreach (string name in endpointNames)
        {
            if (VersionFile.TextOf(apis[name]) is { } address && Uri.TryCreate(address, UriKind.Absolute, out _))
                mFirmwareUpgradeAPIS[name] = address;
        }
        Debuger.Log("开始获取版本列表");
        if (AccountManager.Instance.isLogin) GetVersionList(ZylLanguageType.zh);
        else Fail("没有登陆");
    }

    /// <summary>Asks for the version list of a language, then of the next one, and after the last for the description.</summary>
    void GetVersionList(ZylLanguageType language) => Ask(Endpoint("allfile"), FirmwareForms.Current.VersionList(language), "解析版本文件出错",
        reply =>
        {
            var list = VersionFile.ParseVersionList(reply.Text);
            if (list is not null) cache.StoreList(language, reply.Bytes);
            return list;
        },
        list =>
        {
            SetVersionList(language, list);
            if (Enum.IsDefined(language + 1)) GetVersionList(language + 1);
            else if (Newest()?.product_version is { } version) GetSetverCFG(version);
            else Fail("没有获取到版本列表文件");
        });

    void GetSetverCFG(string version) => Ask(Endpoint("config"), FirmwareForms.Current.Description(version), "解析CFG错误",
        reply =>
        {
            if (FirmwareUtils.ParserCFGByContent(reply.Text, cache.Folder) is not { mModuleList.Count: > 0 } release) return null;
            cache.StoreDescription(release, reply.Text, reply.Bytes);
            return release;
        },
        release => mFinish!(release));

    /// <summary>One step of the check. If it fails, so does the check.</summary>
    /// <param name="read">Runs beside the main thread, and gives null for a reply that it can't read.</param>
    void Ask<T>(string? address, (string, string)[] form, string unreadable, Func<ZylHttpReply, T?> read, Action<T> next) where T : class
    {
        int mine = mCheck;
        if (address is null) mFinish!(null);
        else ZylHttpService.Send(FirmwareForms.Post(address, form), Seconds, OnReply);

        void OnReply(Work<ZylHttpReply> sent)
        {
            if (mine != mCheck) return;
            if (sent.Error is { } error)
            {
                Fail($"请求失败：code:0 error:{error.Message}");
                return;
            }
            var reply = sent.Result;
            Debuger.Log($"请求成功：code:{(int)reply.Status} data:{reply.Text}");
            mScene.Work(() => read(reply), OnRead);
        }

        void OnRead(Work<T?> work)
        {
            if (mine != mCheck) return;
            if (work is { Error: null, Result: { } result }) next(result);
            else Fail(work.Error?.Message ?? unreadable);
        }
    }

    /// <summary>Ends the check without a warning, since being offline is common.</summary>
    void Fail(string reason)
    {
        Debuger.Log(reason);
        mFinish!(null);
    }
}
