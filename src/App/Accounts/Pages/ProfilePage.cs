using Engine;
using Wheelhouse.Frame;
using Wheelhouse.Services;
using static Wheelhouse.Accounts.LoginAndRegisterErrorCode;

namespace Wheelhouse.Accounts;

/// <summary>The last step of a registration: picture, nickname, gender and agreement. It creates the account.</summary>
public sealed class ProfilePage : Form
{
    const string Cells = "Mask/MoveRoot/CellList/";
    const int LongestName = 16;

    [At(".")] readonly ProfileChoices choices = null!;
    [At(Cells + "Avatar")] readonly Button avatarCell = null!;
    [At(Cells + "NameInputField")] readonly InputField RegisterStep2NameInputField = null!;
    [At(Cells + "SexCell")] readonly Button sexCell = null!;
    [At(Cells + "CountryButton")] readonly Node CountryButton = null!;
    [At(Cells + "CodeImageCell")] readonly Captcha captcha = null!;
    [At(Cells + "Agreement/SubscribeToggle")] readonly Toggle RegisterStep2IsAgreeToggle = null!;
    [At(Cells + "AutoLoginButton")] readonly Button autoLogin = null!;
    NewAccount account = null!;

    string Nickname => RegisterStep2NameInputField.Value;

    LumadexProfileModelTemp Profile => new()
    {
        name = Nickname,
        country_code = ZylCountryCodeManager.defaultManager.CountryCode,
        gender = AccountManager.Instance.GetGenderStringById(choices.Sex),
    };

    public void Begin(NewAccount newAccount)
    {
        account = newAccount;
        Node.Active = true;
        OfferLogin(false);
    }

    void OnRegisterStep2CodeImageButtonClick() => captcha.Refresh();

    bool CheckProfile() => Check(choices.RegisterAvatarID >= 0, avatarCell, "account_avatar_none_toast")
        && Check(Nickname != "", RegisterStep2NameInputField, "account_name_none_toast")
        && Check(Nickname.Length <= LongestName, RegisterStep2NameInputField, "account_name_too_long_toast")
        && Check(choices.Sex >= 0, sexCell, "account_sex_none_toast");

    void OnRegisterStep2OKButtonClick()
    {
        if (!CheckProfile()) return;
        Debuger.Log($"login----->:头像ID:{choices.RegisterAvatarID},昵称:{Nickname},性别:{choices.Sex},是否同意:{RegisterStep2IsAgreeToggle.IsOn}");
        if (!Check(captcha) || !Check(RegisterStep2IsAgreeToggle.IsOn, RegisterStep2IsAgreeToggle, "account_checkterms_toast")) return;
        Ask(new((success, failure) => account.Register(captcha.Code, success, failure), OnRegisterSucess)
        {
            Captcha = account.ByPhone ? null : captcha,
            Waits = true,
            Refused = code => OfferLogin(code is ucLoginErrCode_ExistedEmail1 or ucLoginErrCode_ExistedEmail2 or ucLoginErrCode_ExistedPhone
                or ucLoginErrCode_ExistedAccount1 or ucLoginErrCode_ExistedAccount2),
        });
    }

    /// <summary>Offers the login to somebody whose account exists already. The button takes the room of the country.</summary>
    void OfferLogin(bool offered)
    {
        autoLogin.Node.Active = offered;
        CountryButton.Active = !offered;
    }

    void OnRegisterSucess()
    {
        UIViewRoot.Instance!.Run(IUpdateProfile(Profile, choices.RegisterAvatarID));
        EventMachine.SendEvent(CommonEventID.Event_CheckHasQuestionnaire);
        EventMachine.SendEvent(CommonEventID.Event_Logic_LoginSucess);
    }

    /// <summary>Outlives this page.</summary>
    static IEnumerator<Wait> IUpdateProfile(LumadexProfileModelTemp profile, int avatar)
    {
        yield return Wait.Seconds(0.2f);
        Toast.Tell("account_signup_sucess_toast", ToastSheme.Sucess);
        AppServiceAccountManager.updateProfile(profile, reply =>
        {
            if (reply.code != 0) return;
            AccountManager.Instance.SetSignAvatarId(avatar);
            ViewLoginAndRegister.OnAnalyticsAfterLoginOrRegister();
        }, null);
    }

    /// <summary>Signs in with what was meant for a new account, and gives that account this profile.</summary>
    public void OnAutoLogin()
    {
        if (!CheckProfile()) return;
        Toast.Tell("account_autologin_toast", ToastSheme.Warning);
        Ask(new(account.Login, UpdateProfileAndEnter) { Button = autoLogin, Waits = true });
    }

    /// <summary>The user is signed in by now and goes on, whatever becomes of the profile.</summary>
    void UpdateProfileAndEnter()
    {
        int avatar = choices.RegisterAvatarID;
        Waitting.Value = true;
        AppServiceAccountManager.updateProfile(Profile,
            _ => Enter(Languages.GetTextByKey("account_login_sucess_toast"), ToastSheme.Sucess),
            error => Enter(error.message, ToastSheme.Error));

        void Enter(string message, ToastSheme sheme)
        {
            AccountManager.Instance.SetSignAvatarId(avatar);
            Waitting.Value = false;
            Toast.MakeMessage(message, sheme);
            ViewLoginAndRegister.AnnounceLogin();
        }
    }
}
