/*
 * Shows the signed-in user's profile in a form and sends back what was edited. OnCreate wires the
 * fields and bus events, fills the form from AccountManager and starts a delayed fetch; each
 * User_UpdateProfile event then refills the fields that the user has not touched. Three flags hold
 * what was touched, and they also decide whether closing asks first. Saving closes the page before
 * the request leaves, so the callbacks work from captured values and never from the page.
 */
using Engine;
using Wheelhouse.Frame;
using Wheelhouse.Services;

namespace Wheelhouse.Accounts;

/// <summary>The signed-in user's name, picture and gender, to be changed and saved; and the way to sign out.</summary>
public sealed class ViewAccount : UIView
{
    const int AvatarsCount = PlayerPicture.Count;

    [At("NameInputField")] readonly InputField NameInputField = null!;
    [At("Avatar/Image")] readonly PlayerPicture AvatarImage = null!;
    [At("AvatarSelectGroup")] readonly AvatarPicker AvatarSelectGroup = null!;
    [At("SexSelectGroup")] readonly ToggleGroup SexSelectGroup = null!;
    [At("SaveButton")] readonly Button save = null!;

    /// <summary>Whether the user has changed name, picture and gender, which no profile that arrives meanwhile may overwrite.</summary>
    bool changedName, changedPicture, changedSex;

    static AccountManager Account => AccountManager.Instance;

    protected override void OnCreate()
    {
        // The flags rely on UpdateProfileUI filling in with SetSilently: if a fill raised Changed,
        // a profile would count as the user's edit and block later ones.
        NameInputField.Changed += _ => changedName = true;
        NameInputField.Submitted += _ => Scene.Focus.Set(save);
        NameInputField.KeysWanted += () => ScreenKeyboard.Open(NameInputField, Node, () => Scene.Focus.Set(save));
        SexSelectGroup.Changed += _ => changedSex = true;
        AvatarSelectGroup.Chosen += OnAvatarSelectPanelClick;
        this.Bus(AccountEvent.User_Logout, OnUserLogout);
        this.Bus(AccountEvent.User_UpdateProfile, OnUserUpdateProfile);
        this.Bus(CommonEventID.Event_Logic_StateEnter, OnLogicStateChange);
        HideResidentMessage();
        UpdateProfileUI();
        Run(FetchProfile());
    }

    /// <summary>
    /// Passes no callbacks, so what arrives reaches the page through the User_UpdateProfile event.
    /// </summary>
    static IEnumerator<Wait> FetchProfile()
    {
        yield return Wait.Seconds(0.5f);
        AppServiceAccountManager.queryUserProfile(null, null);
    }

    void UpdateProfileUI()
    {
        // "NONE" can end up as the field's value, which is why saving sends the name only when
        // changedName is set.
        if (!changedName) NameInputField.SetSilently(Account.GetCurrentUserName() is { Length: > 0 } known ? known : "NONE");
        // An id out of range takes the nearest picture: -1 becomes 0, and AvatarsCount becomes
        // AvatarsCount - 1.
        if (!changedPicture) AvatarImage.Avatar = Math.Clamp(Account.GetCurrentUserAvatarId(), 0, AvatarsCount - 1);
        // A value of 3 or more leaves the selection as it stands.
        if (!changedSex && Account.GetCurrentUserSex() is < 3 and var sex) SexSelectGroup.SetSilently(sex);
    }

    void OnUserUpdateProfile() => UpdateProfileUI();

    void OnLogicStateChange() => Close();

    void OnCloseButtonClick()
    {
        if (!changedName && !changedPicture && !changedSex) Close();
        else AskToSave();
    }

    /// <summary>Whoever presses Escape once too often finds the page and all changes still there.</summary>
    void AskToSave() => Prompts.Ask("account_unsaved_desc", "common_popup_normal", OnSaveButtonClick,
        yes: "account_save_btn", no: "account_unsaved_no_btn", cancel: Close, until: () => Destroyed)?.LetEscapeWithdraw();

    static void Close() => CommonEvents.CloseView(ModuleType.MT_Account);

    void OnClickQXConnectionButton() => CommonEvents.OpenView(ModuleType.MT_Setting);

    void OnAvatarButtonClick() => AvatarSelectGroup.Open(AvatarImage.Avatar);

    void OnAvatarSelectPanelClick(int avatar)
    {
        AvatarImage.Avatar = avatar;
        changedPicture = true;
    }

    // The country is that of this machine: it has no picker to open or close
    public void OnCountryButtonClick() { }
    public void OnCountrySelectGroupPanelClcik() { }

    /// <summary>The page closes at once; a toast tells later how it went.</summary>
    void OnSaveButtonClick()
    {
        // Trimmed first, so a name of spaces alone is refused, even when only the picture was
        // changed.
        string name = NameInputField.Value.Trim();
        var profile = new LumadexProfileModelTemp
        {
            name = changedName ? name : null,   // the field shows a word of ours where there is none
            country_code = ZylCountryCodeManager.defaultManager.CountryCode,
            gender = Account.GetGenderStringById(SexSelectGroup.Index),
        };
        // The picture is not part of the profile that is sent. OnSaved records it once the service
        // has accepted the rest.
        int avatar = AvatarImage.Avatar;
        if (name == "")
        {
            Toast.Tell("account_name_none_toast", ToastSheme.Warning);
        }
        else if (!Account.CanReachService())
        {
            Toast.Tell("account_nonetwork_toast", ToastSheme.Error);
        }
        else
        {
            Close();
            // Remembers who saved: a reply that comes after the signed-in profile has changed is
            // dropped, or it would set this picture for the next user.
            var user = Account.SignProfileModel;
            AppServiceAccountManager.updateProfile(profile,
                reply => { if (user == Account.SignProfileModel) OnSaved(reply, avatar); },
                static _ => Toast.Tell("account_changeinfo_fail__neterror_toast", ToastSheme.Error));
        }
    }

    static void OnSaved(ZylResponse reply, int avatar)
    {
        if (reply.Is(LoginAndRegisterErrorCode.ucLumadex_ProfileNeedLogin))
        {
            Account.ShowTokenInvalid();
        }
        else if (reply.code != 0)
        {
            Toast.Tell("account_changeinfo_fail_toast", ToastSheme.Error);
        }
        else
        {
            Account.SetSignAvatarId(avatar);
            Toast.Tell("account_changeinfo_sucess_toast", ToastSheme.Sucess);
        }
    }

    /// <summary>
    /// Doesn't close the page itself; that is left to OnUserLogout, when User_Logout comes.
    /// </summary>
    void OnLogoutButtonClick() => Prompts.Ask("account_logout_popup_title", "common_popup_title_tip", static () =>
    {
        AppServiceAccountManager.logout();
        Toast.Tell("account_logout_topbar_btn", ToastSheme.Sucess);
    }, yes: "account_logout_topbar_btn");

    /// <summary>
    /// Hangs on the event and not on the button, so a logout begun elsewhere closes the page too.
    /// Event_Logic_Logout passes it on, for instance to SystemQuestionnaire, which then forgets its
    /// last check.
    /// </summary>
    void OnUserLogout()
    {
        Close();
        EventMachine.SendEvent(CommonEventID.Event_Logic_Logout);
    }
}
