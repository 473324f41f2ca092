using System.Globalization;
using Wheelhouse.Frame;

namespace Wheelhouse.Accounts;

/// <summary>What is kept of the user from one run to the next: the token in the secret store, the rest in the preferences.</summary>
public sealed partial class AccountManager
{
    public const string UserIDKey = "userID", UserTokenKey = "userToken", UserNameKey = "userName";
    public const string UserInnerEmailKey = "userInnerEamil", UserEmailKey = "userEamil", UserPhoneKey = "userPhone";
    public const string UserAvatarIDKey = "userAvatarID", UserGenderKey = "userGender", UserCountryCodeKey = "userCountryCode";

    readonly KeptSecret secret = new(UserTokenKey);

    /// <summary>What the secret store holds, or will once it has caught up.</summary>
    string? storedToken;

    /// <summary>Whether the secret store has yet to say who was signed in. It may first ask the user to unlock it.</summary>
    public bool IsRestoring { get; private set; }

    string AvatarText => avatarId.ToString(CultureInfo.InvariantCulture);

    string OwnAvatarKey => $"{UserAvatarIDKey}.{SignProfileModel.user_id}";

    /// <summary>Takes the picture that the user who is signing in has had on this machine, if any.</summary>
    internal void RecallAvatar() => avatarId = ZylPlayerPrefs.HasKey(OwnAvatarKey) ? StoredAvatar(OwnAvatarKey) : avatarId;

    static int StoredAvatar(string key) => int.TryParse(ZylPlayerPrefs.GetString(key), CultureInfo.InvariantCulture, out int id) ? id : 0;

    /// <summary>Brings back who was signed in when the program ended.</summary>
    public void InitAccount()
    {
        Debuger.Log($"InitAccount:{NetworkConst.isDebug}");
        IsRestoring = true;
        secret.Read(token =>
        {
            storedToken = token;
            IsRestoring = false;
            LoadModelsFromFile();
        });
    }

    /// <summary>Signs in whoever has a token stored. Without one, only the avatar is read.</summary>
    public void LoadModelsFromFile()
    {
        if (!string.IsNullOrEmpty(storedToken))
        {
            isLogin = true;
            SignProfileModel.token = storedToken;
            SignProfileModel.user_id = ZylPlayerPrefs.GetString(UserIDKey);
            SignProfileModel.nick_name = LumadexProfileModel.name = ZylPlayerPrefs.GetString(UserNameKey);
            SignProfileModel.inner_email = ZylPlayerPrefs.GetString(UserInnerEmailKey);
            SignProfileModel.email = ZylPlayerPrefs.GetString(UserEmailKey);
            SignProfileModel.register_phone = ZylPlayerPrefs.GetString(UserPhoneKey);
            LumadexProfileModel.gender = ZylPlayerPrefs.GetString(UserGenderKey);
            LumadexProfileModel.country_code = ZylPlayerPrefs.GetString(UserCountryCodeKey);
            Debuger.Log("读取用户信息成功");
        }
        SetSignAvatarId(StoredAvatar(UserAvatarIDKey));
    }

    public void SaveModelsToFile()
    {
        Store();
        Debuger.Log("存储用户信息成功");
    }

    /// <summary>Forgets the user, all but the avatar.</summary>
    public void DeleteModelsInFileAndMemory()
    {
        isLogin = false;
        SignProfileModel = new();
        LumadexProfileModel = new();
        Store();
    }

    /// <summary>Stores the profiles. What they lack is deleted.</summary>
    void Store()
    {
        if (secret.IsUnread) return;   // whoever was signed in last will be again, and these belong to that token
        ZylPlayerPrefs.SetStrings(
        [
            (UserIDKey, SignProfileModel.user_id),
            (UserNameKey, LumadexProfileModel.name),
            (UserInnerEmailKey, SignProfileModel.inner_email),
            (UserEmailKey, SignProfileModel.email),
            (UserPhoneKey, SignProfileModel.register_phone),
            (UserGenderKey, LumadexProfileModel.gender),
            (UserCountryCodeKey, LumadexProfileModel.country_code),
            (UserAvatarIDKey, AvatarText),
        ]);
        if (SignProfileModel.token == storedToken) return;
        storedToken = SignProfileModel.token;
        secret.Write(storedToken);
    }
}
