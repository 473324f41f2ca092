namespace Wheelhouse.Services;

/// <summary>What the account service gets from the program.</summary>
/// <param name="Key">Signs requests; its beginning and the vector encipher passwords.</param>
/// <param name="Folder">Where the accounts are kept.</param>
/// <param name="Replace">Gives a file a new text as a whole, for this user's eyes only.</param>
/// <param name="Sms">Shows the user a code that would come by SMS. Called on any thread.</param>
/// <param name="Mail">The same for a new password that would come by mail.</param>
public sealed record AccountSettings(string Key, string Vector, string Folder, TimeProvider Clock, Action<string, string> Replace,
    Action<string> Sms, Action<string> Mail)
{
    /// <summary>How often a new password is hashed over, to make guessing slow.</summary>
    public int Rounds { get; init; } = 600_000;
}
