using Engine;

namespace Wheelhouse;

/// <summary>
/// The secrets of a desktop's user: in its keyring, or in files where none answers at the first start. That is settled once, so that
/// a keyring that is slow or out of order at a later start never passes for an empty one.
/// </summary>
public sealed class DesktopSecrets : ISecretStore
{
    readonly ISecretStore keyring, files;
    readonly string folder, note;

    /// <summary>Found when the first secret is asked for, beside the start. Where that fails, this run keeps no secrets.</summary>
    readonly Lazy<ISecretStore> place;

    /// <param name="folder">Where the files go. A note beside it says that the secrets lie in the keyring.</param>
    public DesktopSecrets(ISecretStore keyring, string folder)
    {
        (this.keyring, this.folder, files, note) = (keyring, folder, new SecretFiles(folder), $"{folder}.keyring");
        place = new(Find);
    }

    /// <summary>How long an answer may take: at a first start, and from a keyring that has the secrets.</summary>
    public (TimeSpan First, TimeSpan Later) Patience { get; init; } = (TimeSpan.FromSeconds(3), TimeSpan.FromSeconds(10));

    public string? Read(string name) => place.Value.Read(name);
    public void Write(string name, string secret) => place.Value.Write(name, secret);
    public void Delete(string name) => place.Value.Delete(name);

    ISecretStore Find()
    {
        bool isNoted = File.Exists(note);
        if (!isNoted && Directory.Exists(folder)) return files;
        var question = Task.Run(() => keyring.Read(""));   // nothing has this name, so nobody is asked to unlock anything
        bool answers = Task.WaitAny([question], isNoted ? Patience.Later : Patience.First) == 0;
        if (isNoted && !answers) throw new IOException("The keyring, which has the secrets, doesn't answer");
        if (question.IsCompletedSuccessfully)
        {
            if (!isNoted) Files.Replace(note, "");
            return keyring;
        }
        Directory.CreateDirectory(folder);
        return files;
    }
}
