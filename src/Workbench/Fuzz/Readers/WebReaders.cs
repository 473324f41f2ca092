using Wheelhouse.Accounts;
using Wheelhouse.Bridge;
using Wheelhouse.Maintenance;
using Wheelhouse.News;
using Wheelhouse.Services;

namespace Wheelhouse.Workbench;

/// <summary>The replies of the online services.</summary>
sealed class WebReaders : IReaderList
{
    const string Email = "milena@example.org", Password = "Lighthouse7";

    /// <summary>Sends a request, and later tells whether the reply was accepted.</summary>
    delegate void Request(Action<bool> accepted);

    public IEnumerable<Reader> Readers =>
    [
        new("account-replies", Accounts, "Account", "AccountPicture", "Login", "SettingsSystem"),
        new("captcha-replies", static app => Replies(app, static done =>
            AppServiceAccountManager.fetchVerifyCodeImage(_ => done(true), _ => done(false)))),
        new("question-replies", static app => Replies(app, static done => QuestionnaireClient.Check(reply => done(reply is not null))),
            "Questions"),
        new("country-replies", Countries, "SettingsSystem", "Account", "Questions"),
        new("bulletin-replies", Bulletins, "Bulletins"),
        new("firmware-replies", Firmware, "FirmwareReady", "FirmwareFinished"),
        new("firmware-descriptions", Descriptions, "FirmwareReady", "FirmwareFinished", "SettingsDevice"),
    ];

    static IEnumerable<Sample> Accounts(Installation app)
    {
        app.Use.ToMenu();
        AppServiceAccountManager.registWithEmail(Email, Password, null, subscription: false, null, null);
        app.Use.OpenView(Frame.ModuleType.MT_Account);
        return
        [
            .. Record(app, done => AppServiceAccountManager.loginWithEmail(Email, Password, null, Reply(done), _ => done(false))),
            .. Record(app, AsUser(static done => AppServiceAccountManager.verifyTokenValidity(Reply(done), _ => done(false)))),
            .. Record(app, AsUser(static done =>
                AppServiceAccountManager.updateProfile(new() { name = "Milena" }, Reply(done), _ => done(false)))),
        ];

        // A reply is used as the screens do: its code becomes a text
        static Action<ZylResponse> Reply(Action<bool> done) => reply => done(reply.ErrorMsg is not null && reply.code == 0);

        static Request AsUser(Request request) => done =>
        {
            if (AccountManager.Instance.isLogin) request(done);
            else AppServiceAccountManager.loginWithEmail(Email, Password, null, _ => request(done), _ => done(false));
        };
    }

    static IEnumerable<Sample> Countries(Installation app) => Replies(app, done =>
    {
        var countries = new ZylCountryCodeManager();
        app.Use.Run();
        done(countries.Source == ZylCountryCodeSource.Network);
    });

    /// <summary>News from the service. It is asked for once, so each copy gets a manager of its own.</summary>
    static IEnumerable<Sample> Bulletins(Installation app) => Replies(app, done =>
    {
        var node = app.Use.Scene.Root.AddChild("Bulletins");
        node.Add<ZylBulletinManager>();
        done(app.Quietly(() => app.Use.Run(2)));
        node.DestroyNow();
    });

    /// <summary>The server's addresses and version list. A check is stopped once the changed reply is read, except now and then.</summary>
    static IEnumerable<Sample> Firmware(Installation app)
    {
        var (samples, client) = Check(app);
        int answered = 0;
        app.Web.Answered += () => answered++;
        return
        [
            .. samples.Select(static sample => sample with { IsRare = true }),
            .. samples.Where(static sample => sample.Plain[0] is (byte)'{' or (byte)'[').Select(sample => sample with
            {
                Feed = bytes => Ask(app, sample.Name, bytes, done =>
                {
                    var (before, failed) = (answered, false);
                    client.LoadServerCfg(_ => failed = true);
                    app.Await(() => answered > before || failed);
                    app.Use.Run(2);
                    client.Stop();
                    client.GetReleaseNote();
                    done(!failed);
                }),
            }),
        ];
    }

    /// <summary>The robot sends its own in the form of the server's, and needs no ten requests before it.</summary>
    static IEnumerable<Sample> Descriptions(Installation app)
    {
        var served = Check(app).Samples.Single(static sample => sample.Plain[^1] == '>');
        var e = new ZylBridgeEvent(ZylBridgeEventType.FirmwareUpgrade,
            (uint)ZylFirmwareUpgradeSubTypes.ZylFirmwareUpgradeFirmwareCfgString);
        return [served with { IsRare = true }, served with { Name = "robot", Feed = bytes => RobotReaders.Send(app, e, bytes) }];
    }

    /// <summary>The replies of a whole check on the firmware page. Its client has a cache of its own.</summary>
    static (Sample[] Samples, FirmwareServerClient Client) Check(Installation app)
    {
        Catalog.Pages["FirmwareReady"].Reach(app.Use);
        var client = new FirmwareServerClient(new($"{app.Folder}/Checked/"));
        return (Record(app, done => client.LoadServerCfg(release => done(release is not null))), client);
    }

    static Sample[] Replies(Installation app, Request request)
    {
        app.Use.ToMenu();
        return Record(app, request);
    }

    /// <summary>A sample for each reply that the local services give to a request.</summary>
    static Sample[] Record(Installation app, Request request)
    {
        app.Web.Recorded.Clear();
        Ask(app, "", [], request);
        return
        [
            .. app.Web.Recorded.OrderBy(static reply => reply.Key, StringComparer.Ordinal).Select(reply =>
                new Sample(reply.Key, reply.Value, bytes => Ask(app, reply.Key, bytes, request))
                {
                    Plant = bytes => app.Web.Replaced[reply.Key] = bytes,
                }),
        ];
    }

    static bool Ask(Installation app, string path, byte[] reply, Request request)
    {
        bool? accepted = null;
        app.Web.Replaced[path] = reply;
        request(outcome => accepted = outcome);
        app.Await(() => accepted is not null);
        app.Web.Replaced.Clear();
        return accepted ?? throw new TimeoutException("The request never ended");
    }
}
