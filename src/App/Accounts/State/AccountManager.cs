using Wheelhouse.Frame;
using Wheelhouse.Services;

namespace Wheelhouse.Accounts;

/// <summary>Who is signed in. The account operations change it, everything else only reads.</summary>
public sealed partial class AccountManager : Singleton<AccountManager>
{
    /// <summary>The gender id when nobody is signed in, or the service names one that we don't know.</summary>
    const int UnknownGender = 9;

    public UserSignProfileModel SignProfileModel { get; private set; } = new();
    public UserLumadexProfileModel LumadexProfileModel { get; private set; } = new();

    /// <summary>The picture chosen on this machine. It stays when the user changes, unless the next one has one here.</summary>
    public int avatarId { get; private set; }

    public bool isLogin { get; set; }

    /// <summary>Whether the user started without an account, and so needs no network for anything about the profile.</summary>
    public bool IsLocalUser => isLogin && LocalUser.Owns(SignProfileModel.email);

    public void SetSignProfileModel(UserSignProfileModel model) => SignProfileModel = model;

    public void SetLumadexProfileModel(UserLumadexProfileModel model) => LumadexProfileModel = model;

    /// <summary>Does nothing: there is nothing that would have to be given back.</summary>
    public void Release() { }

    /// <summary>Whether this machine is on any network.</summary>
    public bool CheckNetwork() => Outside.Current.IsOnline();

    /// <summary>Whether it is worth asking the account service: one on this machine needs no network.</summary>
    public bool CanReachService() =>
        IsLocalUser || WebSwitch.StaysHere(new(Configuration.Current.Address("account"))) || CheckNetwork();

    public bool CheckIsLogin() => isLogin;

    public string? GetCurrentUserName() => isLogin ? LumadexProfileModel.name : null;

    /// <summary>The phone number or e-mail address by which the user signs in.</summary>
    public string? GetCurrentAccount() =>
        !isLogin ? null
        : SignProfileModel.inner_email == "True" ? SignProfileModel.register_phone
        : SignProfileModel.email;

    /// <summary>The number of the user's picture; -1 when nobody is signed in.</summary>
    public int GetCurrentUserAvatarId() => isLogin ? avatarId : -1;

    /// <summary>The user's gender: 0 male, 1 female, 2 not disclosed; 9 when nobody is signed in.</summary>
    public int GetCurrentUserSex() => isLogin ? GetGenderIdByString(LumadexProfileModel.gender) : UnknownGender;

    public string? GetCurrentUserCountryCode() => isLogin ? LumadexProfileModel.country_code : null;

    public string? GetCurrentUserCountryName() => isLogin ? LumadexProfileModel.country : null;

    public string? GetCurrentToken() => isLogin ? SignProfileModel.token : null;

    public string? GetCurrentUserID() => isLogin ? SignProfileModel.user_id : null;

    /// <summary>The screens' number for the service's code.</summary>
    public int GetGenderIdByString(string? code) => code switch { "1" => 0, "2" => 1, "9" or "" or null => 2, _ => UnknownGender };

    /// <summary>The service's code for the screens' number.</summary>
    public string GetGenderStringById(int id) => id switch { 0 => "1", 1 => "2", _ => "9" };

    /// <summary>Stores the user's choice of picture and announces it.</summary>
    public void SetSignAvatarId(int id)
    {
        avatarId = id;
        ZylPlayerPrefs.SetString(UserAvatarIDKey, AvatarText);
        if (isLogin) ZylPlayerPrefs.SetString(OwnAvatarKey, AvatarText);
        EventMachine.SendEvent(AccountEvent.User_UpdateProfile);
    }

    /// <summary>Asks the service whether the user's token still counts; if not, the user is told and led to sign in again.</summary>
    /// <param name="callback">Whether the service answered, and whether the token is taken as valid.</param>
    public void CheckIsTokenInvalid(Action<bool, bool>? callback = null)
    {
        if (!isLogin) return;
        string? asked = GetCurrentToken();
        AppServiceAccountManager.verifyTokenValidity(
            reply =>
            {
                Debuger.Log($"AccountManager.CheckIsTokenInvalid--->response.status:{reply.status}");
                bool expired = reply.Is(LoginAndRegisterErrorCode.ucLoginErrCode_TokenExpired);
                callback?.Invoke(true, !expired);
                if (expired && asked == GetCurrentToken()) ShowTokenInvalid();
            },
            _ => callback?.Invoke(false, true));
    }

    /// <summary>Tells the user that the sign-in has run out. OK forgets it and leads to the sign-in page.</summary>
    public void ShowTokenInvalid()
    {
        string? expired = GetCurrentToken();
        Prompts.Tell("account_invaildtoken_popup_title", then: () =>
        {
            DeleteModelsInFileAndMemory();
            EventMachine.SendEvent(CommonEventID.Event_Logic_TokenInvalid);
        }, until: () => GetCurrentToken() != expired);
    }
}
