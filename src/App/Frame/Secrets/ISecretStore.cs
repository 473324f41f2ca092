namespace Wheelhouse;

/// <summary>Keeps secrets where only this user can read them. It may take its time: use it beside the main thread.</summary>
public interface ISecretStore
{
    /// <summary>Reads a secret; null when nothing is kept under the name.</summary>
    string? Read(string name);

    void Write(string name, string secret);

    /// <summary>Forgets a secret. It is no fault when nothing is kept under the name.</summary>
    void Delete(string name);
}
