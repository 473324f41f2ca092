namespace Wheelhouse.Accounts;

/// <summary>What the bus tells about the user; none has arguments.</summary>
public enum AccountEvent
{
    /// <summary>Somebody has signed in or registered, and the profile is saved.</summary>
    User_Login,

    /// <summary>The user has signed out and is forgotten.</summary>
    User_Logout,

    /// <summary>The profile was fetched and saved.</summary>
    User_QueryProfile,

    /// <summary>Name, gender, country or avatar may have changed.</summary>
    User_UpdateProfile,
}
