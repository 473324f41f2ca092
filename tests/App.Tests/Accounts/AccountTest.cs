using App.Tests.Frame;
using Newtonsoft.Json.Linq;
using Wheelhouse.Accounts;

namespace App.Tests.Accounts;

/// <summary>The application with the account service of this machine, which keeps its accounts from one start to the next.</summary>
public abstract class AccountTest : FrameTest
{
    protected const string SigningKey = "0123456789abcdefghijKLMNOPQRSTUVWXYZ!@#$", Vector = "ABCDEFGHIJKLMNOP";
    protected const string Email = "ann@example.org", Password = "Passw0rd!";

    protected WatchedService Service => App.Service;

    protected static AccountManager Account => AccountManager.Instance;

    protected AccountTest()
    {
        (App.IsReturningUser, App.Online) = (false, true);
        Configure();
    }

    /// <summary>From the next start on, accounts are kept at this address; null is this machine.</summary>
    protected void Configure(string? address = null) => File.WriteAllText(PathOf("configuration.json"), new JObject
    {
        ["AccountKey"] = SigningKey,
        ["AccountVector"] = Vector,
        ["StoreKey"] = new string('k', 32),
        ["Hosts"] = new JObject { ["account"] = address },
    }.ToString());

    /// <summary>Calls an operation and waits for its one end: a <see cref="ZylResponse"/> or a <see cref="LumadexError"/>.</summary>
    protected object Ask(Action<Action<ZylResponse>, Action<LumadexError>> operation)
    {
        List<object> outcomes = [];
        operation(outcomes.Add, outcomes.Add);
        for (int i = 0; i < 30 * 60 && outcomes.Count == 0; i++) Headless.Run();
        Headless.Run(3);
        return Assert.Single(outcomes);
    }

    /// <summary>The result code with which an operation is answered.</summary>
    protected int CodeOf(Action<Action<ZylResponse>, Action<LumadexError>> operation) => Assert.IsType<ZylResponse>(Ask(operation)).code;

    /// <summary>Makes an account past the pages; its user is signed in afterwards.</summary>
    protected void Register(string email = Email) =>
        Assert.Equal(0, CodeOf((ok, fail) => AppServiceAccountManager.registWithEmail(email, Password, null, true, ok, fail)));
}
