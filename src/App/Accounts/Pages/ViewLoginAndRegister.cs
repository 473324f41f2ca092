using System.Text.RegularExpressions;
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Accounts;

/// <summary>Holds the entrance, the login with its password reset, and the registration, and leads from one to the other.</summary>
public sealed partial class ViewLoginAndRegister : UIView
{
    /// <summary>The area code of every phone number that the account service knows.</summary>
    internal const string AreaCode = "86";

    const float ShadeSeconds = 0.3f;

    [At("Entrance")] readonly Node Entrance = null!;
    [At("LoginRoot")] readonly Node LoginRoot = null!;
    [At("LoginRoot/Step1")] readonly LoginPage LoginStep1 = null!;
    [At("RegisterRoot")] readonly Registration RegisterRoot = null!;

    public static bool IsEmail(string text) => Email().IsMatch(text);

    public void ShowEntrance()
    {
        LoginRoot.Active = RegisterRoot.Node.Active = false;
        Entrance.Active = true;
    }

    public void ShowLogin()
    {
        Enter(LoginRoot);
        LoginStep1.Begin();
    }

    public void ShowRegistration()
    {
        Enter(RegisterRoot.Node);
        RegisterRoot.Begin();
    }

    /// <summary>Ends the sign-in, which closes this view.</summary>
    internal static void AnnounceLogin()
    {
        EventMachine.SendEvent(CommonEventID.Event_Logic_LoginSucess);
        EventMachine.SendEvent(CommonEventID.Event_CheckHasQuestionnaire);
    }

    internal static void OnAnalyticsAfterLoginOrRegister()
    {
        string gender = AccountManager.Instance.GetCurrentUserSex() switch { 0 => "Male", 1 => "Female", _ => "Confidential" };
        EventMachine.SendEvent(CommonEventID.Event_AnalyticEventWithDict, "qx_app_account_user_gender",
            new Dictionary<string, string> { ["gender"] = gender });
    }

    protected override void OnCreate() => HideResidentMessage();

    /// <summary>The two questions of a first start; the second one follows the answer to the first.</summary>
    protected override void OnStart()
    {
        if (!ZylPlayerPrefs.HasKey(ViewPrivacyPolicy.Accepted)) Scene.Open(nameof(ViewPrivacyPolicy), Node);
        else if (!ZylPlayerPrefs.HasKey("PrivicayRequest")) EventMachine.SendEvent(CommonEventID.Event_PrivicayRequest);
    }

    void Enter(Node root)
    {
        Entrance.Active = false;
        root.Active = true;
        var shade = root.Get<Shade>("Step1/BgImage");
        Scene.Tweens.Finish(shade);
        var color = shade.Color;
        shade.Color = color.Fade(0);
        Scene.Tweens.Tint(shade, color, ShadeSeconds);
    }

    [GeneratedRegex(@"^[\w\-.+']+@(\[([0-9]{1,3}\.){3}|([\w\-]+\.)+)(\p{L}{2,}|xn--[\w\-]+|[0-9]{1,3})\]?\z")]
    private static partial Regex Email();
}
