namespace Wheelhouse.Services;

/// <summary>What the account service gets from the program.</summary>
/// <param name="Key">Signs requests; its beginning and the vector encipher passwords.</param>
/// <param name="Folder">Where the accounts are kept.</param>
/// <param name="Replace">Gives a file a new text as a whole, for this user's eyes only.</param>
/// <param name="Tell">Takes the place of SMS and mail: shows the user a code within the text of a key. Called on any thread.</param>
public sealed record AccountSettings(
    string Key, string Vector, string Folder, TimeProvider Clock, Action<string, string> Replace, Action<string, string> Tell)
{
    /// <summary>How often a new password is hashed over, to make guessing slow.</summary>
    public int Rounds { get; init; } = 600_000;
}
