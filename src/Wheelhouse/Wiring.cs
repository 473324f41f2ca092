using System.Globalization;
using Engine;
using Wheelhouse.Accounts;
using Wheelhouse.Battle;
using Wheelhouse.Bridge;
using Wheelhouse.Services;
using Wheelhouse.Shell;
using Wheelhouse.Virtual;
using static Wheelhouse.Bridge.ZylKeyChainIndex;

namespace Wheelhouse;

/// <summary>Puts application, virtual robot and local services together, the same way for the program, the workbench and tests.</summary>
/// <param name="Folder">Everything that is written goes here.</param>
public sealed record Wiring(string Folder)
{
    /// <summary>A language in place of the one that the settings name.</summary>
    public string? Language { get; init; }

    /// <summary>Where this machine is, in two letters; by default what the system's settings say.</summary>
    public string Country { get; init; } = RegionInfo.CurrentRegion.Name is { Length: 2 } name and not "IV" ? name : "US";

    /// <summary>Changes what the account service is set up with.</summary>
    public Func<AccountSettings, AccountSettings> AdjustAccounts { get; init; } = static settings => settings;

    /// <summary>Puts a handler between the application and the local services.</summary>
    public Func<LocalServices, HttpMessageHandler> Intercept { get; init; } = static services => services;

    /// <summary>The whole application, before its first frame.</summary>
    /// <param name="created">Called before anything is connected: the moment to listen to the log.</param>
    public Application Start(Platform platform, Action<Application>? created = null)
    {
        var application = WheelhouseApp.Start(platform, Folder);
        created?.Invoke(application);
        Outside.Current.Language = Language;
        Outside.Current.Web = new WebSwitch(Intercept(Services(platform.Clock)));
        Outside.Current.Rooms = new MemoryNetwork(platform.Clock).Add();   // alone, until it is given a real network
        ConnectRobot();
        return application;
    }

    /// <summary>Gives the current application a virtual robot as its device library, which meets others on a room's floor.</summary>
    public static void ConnectRobot()
    {
        var robot = new VirtualDevice();
        Outside.Current.Device = robot;
        Outside.Current.Floor = robot.Get<FloorModule>();
    }

    LocalServices Services(TimeProvider clock)
    {
        var accounts = new AccountService(AdjustAccounts(new(Secret(ZylUCSecretKeyForRelease), Secret(ZylUCParamEncryptVector),
            Folder, clock, Replace: (path, text) => Files.Replace(path, text, secret: true),
            LocalMail.ShowCode, LocalMail.DeliverPassword)));
        bool keepsAccounts = !Configuration.Current.HasHost("account");
        return new(
        [
            new CountryService(Country),
            new FirmwareService(Configuration.Current.FirmwareKey, Configuration.Current.ProductCode),
            new NewsService(Secret(ZylBulletinSecretID), Secret(ZylBulletinSignatureKey)),
            accounts,
            new QuestionsService(accounts, () => keepsAccounts ? null : AccountManager.Instance.GetCurrentUserID()),
            new FeedbackService(accounts, checksTokens: keepsAccounts),
        ]);
    }

    static string Secret(ZylKeyChainIndex index) => Configuration.Current.Secret(index);
}
