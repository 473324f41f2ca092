/*
 * Runs the account operations that depend on who is signed in, keeping AccountManager in step with
 * the service's replies. Login and registration go through SignIn, which on a good reply installs
 * the new user and fetches the profile before the sign-in counts. Operations for a present user go
 * through PostAsUser, which adds the token and drops local changes if that user has left by the
 * time the reply comes. Screens learn of changes through AccountEvent.
 */
using Wheelhouse.Frame;
using Wheelhouse.Services;
using static Wheelhouse.Services.ZylServerURL;
using Failure = System.Action<Wheelhouse.Accounts.LumadexError>;
using Success = System.Action<Wheelhouse.Accounts.ZylResponse>;

namespace Wheelhouse.Accounts;

/// <summary>The operations that change who is signed in, or need somebody to be.</summary>
public static partial class UserCenterManager
{
    const string NobodySignedIn = "无已登录用户";

    static AccountManager Account => AccountManager.Instance;

    public static void logout()
    {
        // The id and token are read here, while isLogin still holds; after the deletion below both
        // would be null.
        Post(UserCenterLogout, [("user_id", Account.GetCurrentUserID()), ("token", Account.GetCurrentToken())], null, null);
        Account.DeleteModelsInFileAndMemory();
        EventMachine.SendEvent(AccountEvent.User_Logout);
    }

    /// <summary>
    /// Changes nothing locally; the caller reads the verdict from the reply's code.
    /// </summary>
    public static void verifyTokenValidity(Success? success, Failure? failure) =>
        PostAsUser(UserCenterValidateToken, [], NobodySignedIn, null, success, failure);

    public static void queryUserProfile(Success? success, Failure? failure) =>
        PostAsUser(UserCenterGetUserInfo, [], "User not login", reply =>
        {
            Account.SetLumadexProfileModel(UserLumadexProfileModel.From(reply));
            // The name is held in both models, and loading fills both from one stored value, so
            // they are kept equal here.
            Account.SignProfileModel.nick_name = Account.LumadexProfileModel.name;
            Account.SaveModelsToFile();
            EventMachine.SendEvent(AccountEvent.User_QueryProfile);
            EventMachine.SendEvent(AccountEvent.User_UpdateProfile);
        }, success, failure);

    public static void updateProfile(LumadexProfileModelTemp profile, Success? success, Failure? failure)
    {
        (string, string? Value)[] changes =
            [("nickname", profile.name), ("countryOrRegion", profile.country_code), ("gender", profile.gender)];
        // Only filled values are sent: with name "Li", no country and gender "1", the form holds
        // nickname and gender.
        PostAsUser(UserCenterUpdateUserInfo, [.. changes.Where(change => !string.IsNullOrEmpty(change.Value))], NobodySignedIn, _ =>
        {
            if (!string.IsNullOrEmpty(profile.name))
                Account.SignProfileModel.nick_name = Account.LumadexProfileModel.name = profile.name;
            Account.LumadexProfileModel.country_code = profile.country_code;
            Account.LumadexProfileModel.gender = profile.gender;
            Account.SaveModelsToFile();
            EventMachine.SendEvent(AccountEvent.User_UpdateProfile);
        }, success, failure);
    }

    /// <param name="refusal">The failure's text when nobody is signed in.</param>
    /// <param name="keep">Gets a good reply before the caller does, unless its user has left meanwhile.</param>
    static void PostAsUser(ZylServerURL url, (string, string?)[] form, string refusal, Success? keep, Success? success, Failure? failure)
    {
        if (!Account.isLogin)
        {
            failure?.Invoke(new(refusal));
            return;
        }
        // Kept to compare by reference later: signing out or in puts another model in its place.
        var user = Account.SignProfileModel;
        Post(url, [.. form, ("token", user.token)], reply =>
        {
            if (reply.status == 0 && user == Account.SignProfileModel) keep?.Invoke(reply);
            success?.Invoke(reply);
        }, failure);
    }

    static void SignIn(ZylServerURL url, (string, string?)[] form, Success? success, Failure? failure) => Post(url, form, reply =>
    {
        // A refusal by the service arrives through success, so callers must check the code. Code 0
        // without a token counts as a network failure.
        if (reply.code != 0) success?.Invoke(reply);
        else if (string.IsNullOrEmpty(reply["token"])) failure?.Invoke(LumadexError.Network);
        else OnLoginSucess(reply, success, failure);
    }, failure);

    /// <summary>A sign-in is whole only with the profile. Without it, nobody is signed in.</summary>
    static void OnLoginSucess(ZylResponse signedIn, Success? success, Failure? failure)
    {
        // The order matters: deleting clears isLogin and both models, RecallAvatar needs the new
        // user_id, and queryUserProfile refuses unless isLogin is set.
        Account.DeleteModelsInFileAndMemory();
        var user = UserSignProfileModel.From(signedIn);
        Account.SetSignProfileModel(user);
        Account.isLogin = true;
        Account.RecallAvatar();
        queryUserProfile(
            profile =>
            {
                // By now a good profile has been saved, so listeners to User_Login find it
                // complete.
                if (profile.status != 0) Undo();
                else if (user == Account.SignProfileModel) EventMachine.SendEvent(AccountEvent.User_Login);
                success?.Invoke(profile);
            },
            error =>
            {
                Undo();
                failure?.Invoke(error);
            });

        void Undo()
        {
            // Spares a user who signed in while this request was under way.
            if (user == Account.SignProfileModel) Account.DeleteModelsInFileAndMemory();
        }
    }
}
