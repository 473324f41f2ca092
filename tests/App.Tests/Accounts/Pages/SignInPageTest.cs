using Engine;
using Wheelhouse.Accounts;
using Wheelhouse.Frame;
using Wheelhouse.Services;

namespace App.Tests.Accounts;

/// <summary>A newcomer in front of the sign-in pages, with the account service behind them.</summary>
public abstract class SignInPageTest : AccountTest
{
    protected const string Phone = "13800138000";
    protected const string Login = "LoginRoot/Step1/Mask/MoveRoot/CellList/", Profile = "RegisterRoot/Step2/Mask/MoveRoot/CellList/";
    protected const string Consent = "ViewPrivacyPolicy/Card/Panel/", Prompt = "InfoShowNode/Card/Panel/";

    readonly List<string> toasts = [], said = [];

    protected static bool InMenu => UIViewRoot.ViewIsExist(ModuleType.MT_Menu) && !UIViewRoot.ViewIsExist(ModuleType.MT_LoginAndRegister);

    protected string? Focused => Scene.Focus.Current?.Node.Name;

    /// <summary>The input that is marked red; null for none.</summary>
    protected string? Marked => Headless.Find("ViewLoginAndRegister").GetAll<States>(hidden: false)
        .SingleOrDefault(states => states.IsActive("wrong"))?.Node.Name;

    /// <summary>Starts the program and waits for its first page.</summary>
    protected void Launch()
    {
        Start(Wired.Whole);
        Toast.ToastAction = (text, sheme) => toasts.Add($"{sheme}: {text}");
        EventMachine.It.Sent += (name, values) =>
            said.Add(values is [_, Dictionary<string, string> more] ? $"{name} {more.Values.Single()}" : name);
        Headless.Seconds(3);
        toasts.Clear();
    }

    protected void ToEntrance(string country = "DE")
    {
        Launch();
        ZylCountryCodeManager.defaultManager.ForceUpdateWithString(country);
        Choose(Consent + "OKButton", Prompt + "CancelButton");
    }

    /// <summary>To the login page, for somebody who has an account by e-mail and one by phone.</summary>
    protected void ToLogin()
    {
        ToEntrance();
        MakeAccounts();
        Choose("Entrance/LoginButton");
    }

    protected void MakeAccounts()
    {
        Register();
        Ask((ok, fail) => AppServiceAccountManager.retriveSMSCode(Phone, UserCenterSMSType.UserCenterSMSType_Register, ok, fail));
        Assert.Equal(0, CodeOf((ok, fail) => AppServiceAccountManager.registWithPhone(Phone, Password, Service.Code, false, ok, fail)));
        AppServiceAccountManager.logout();
        Headless.Run(3);
        Forget();
    }

    protected void ToProfile()
    {
        Choose("RegisterButton");
        Enter(Email, Password);
    }

    protected void FillProfile()
    {
        Choose(Profile + "Avatar", "Avatar3", "AvatarsGroup/Panel/OkButton");
        Write(Profile + "NameInputField", "Ann");
        Choose("SexCell", "Female", "SubscribeToggle");
    }

    /// <summary>Clicks one thing after the other, with a moment for each answer.</summary>
    protected void Choose(params string[] paths)
    {
        foreach (string path in paths)
        {
            Headless.Click(path);
            Headless.Seconds(0.4f);
        }
    }

    /// <summary>Types each text where the focus is, and Enter after it.</summary>
    protected void Enter(params string[] texts)
    {
        foreach (string text in texts)
        {
            Headless.Type(text);
            Headless.Tap(Engine.Key.Return);
            Headless.Seconds(0.4f);
        }
    }

    /// <summary>In place of what the field holds.</summary>
    protected void Write(string path, string text)
    {
        Headless.Click(path);
        Headless.Tap(Engine.Key.LeftControl, Engine.Key.A);
        Headless.Tap(Engine.Key.Backspace);
        Headless.Type(text);
    }

    protected InputField Field(string path) => Headless.Find(path).Get<InputField>()!;

    protected bool Shown(string path) => Headless.Find(path).Shown;

    /// <summary>The toasts since the last look.</summary>
    protected string[] Toasts() => Take(toasts, _ => true);

    /// <summary>Counted too, whenever the robot links.</summary>
    string RobotFirmware => App.Robot.Get<Wheelhouse.Virtual.FirmwareModule>().Version;

    /// <summary>How a sign-in was announced since the last look.</summary>
    protected string[] Said() => Take(said, line => line is "Event_Logic_LoginSucess" or "Event_CheckHasQuestionnaire"
        or "Event_PrivicayRequest" || line.StartsWith("Event_AnalyticEventWithDict") && !line.EndsWith(RobotFirmware));

    protected void Forget()
    {
        toasts.Clear();
        said.Clear();
        Service.Requests.Clear();
    }

    /// <summary>A button sends nothing, and says why as a toast; the input turns red and gets the focus.</summary>
    protected void AssertRefuses(string button, string key, string input)
    {
        Forget();
        Choose(button);
        Assert.Equal([$"Warning: {TextOf(key)}"], Toasts());
        Assert.Equal((input, input), (Marked, Focused));
        Assert.Empty(Service.Requests);
    }

    /// <summary>The last toast gives the service's reason, and the input that it is about is red and has the focus.</summary>
    protected void AssertRejected(int code, string input) =>
        Assert.Equal(($"Error: {TextOf($"account_err_code_{code}")}", input, input), (Toasts()[^1], Marked, Focused));

    static string[] Take(List<string> lines, Func<string, bool> wanted)
    {
        string[] taken = [.. lines.Where(wanted)];
        lines.Clear();
        return taken;
    }
}
