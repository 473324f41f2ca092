using Newtonsoft.Json;

namespace Wheelhouse.Services;

/// <summary>All accounts, read from their file for one request. What isn't saved at its end never happened.</summary>
sealed class AccountBook
{
    readonly AccountSettings settings;
    readonly string path, before;
    readonly List<Account> accounts;

    public AccountBook(AccountSettings settings)
    {
        (this.settings, path) = (settings, Path.Combine(settings.Folder, "accounts.json"));
        accounts = Read();
        before = Text;
    }

    string Text => JsonConvert.SerializeObject(accounts, Formatting.Indented);

    /// <summary>The account with an e-mail address or phone number.</summary>
    public Account? Named(string name) =>
        name == "" ? null : accounts.Find(one => name == one.Phone || name.Equals(one.Email, StringComparison.OrdinalIgnoreCase));

    public Account? Holding(string token) => accounts.Find(account => account.Holds(token, settings.Clock.GetUtcNow()));

    public Account Add(Account account)
    {
        accounts.Add(account);
        return account;
    }

    public void Save()
    {
        if (Text is var text && text != before) settings.Replace(path, text);
    }

    /// <summary>A damaged file is put aside for whoever can mend it; else nobody could ever start again.</summary>
    List<Account> Read()
    {
        if (!File.Exists(path)) return [];
        try
        {
            return [.. (JsonConvert.DeserializeObject<Account?[]>(File.ReadAllText(path)) ?? []).OfType<Account>()];
        }
        catch (Exception error) when (error is JsonException or FormatException or ArgumentException or OverflowException)
        {
            File.Move(path, $"{path}.damaged-{settings.Clock.GetUtcNow().ToUnixTimeSeconds()}", overwrite: true);
            return [];
        }
    }
}
