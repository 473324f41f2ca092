using Engine;
using Wheelhouse;
using Wheelhouse.Accounts;
using Wheelhouse.Frame;
using Wheelhouse.Shell;

namespace App.Tests.Accounts;

/// <summary>The account operations called past the pages.</summary>
public abstract class ClientTest : AccountTest
{
    /// <summary>What the bus has told about the user.</summary>
    protected List<string> Events { get; } = [];

    protected static LogicState.State State => ((LogicState)LogicRoot.Instance!).Current;

    protected static string? KeptToken => Outside.Current.Secrets.Read("userToken");

    protected static Node? Prompt => InfoShow.Layer?.Children.SingleOrDefault();

    /// <summary>Starts and lets all settle, with nothing asked or told so far.</summary>
    protected void Begin()
    {
        Start(Wired.Whole);
        Headless.Seconds(4);
        if (KeptToken is null) Account.DeleteModelsInFileAndMemory();
        foreach (var one in Enum.GetValues<AccountEvent>()) EventMachine.Register(one, _ => Events.Add($"{one}"));
        Events.Clear();
        Service.Requests.Clear();
    }

    protected void SignOut()
    {
        AppServiceAccountManager.logout();
        Headless.Run(3);
    }

    /// <summary>A <see cref="Bitmap"/> or a <see cref="LumadexError"/>.</summary>
    protected object FetchCaptcha()
    {
        List<object> outcomes = [];
        AppServiceAccountManager.fetchVerifyCodeImage(outcomes.Add, outcomes.Add);
        for (int i = 0; i < 30 * 60 && outcomes.Count == 0; i++) Headless.Run();
        return Assert.Single(outcomes);
    }

    /// <summary>Signs in as the page does, with the right letters.</summary>
    protected int SignIn(string name = Email, string password = Password)
    {
        FetchCaptcha();
        return CodeOf((ok, fail) => AppServiceAccountManager.userLogin("86", name, password, Service.Captcha, ok, fail));
    }

    protected void AssertSignedOut()
    {
        Assert.Equal((false, null, null), (Account.isLogin, Account.SignProfileModel.token, KeptToken));
        Assert.False(ZylPlayerPrefs.HasKey("userID") || ZylPlayerPrefs.HasKey("userEamil"));
    }
}
