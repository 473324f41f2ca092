using System.Text;
using Engine;

namespace Wheelhouse;

/// <summary>Keeps each secret in a file of its own, which only the user can read; on Windows it is enciphered instead.</summary>
public sealed class SecretFiles(string folder) : ISecretStore
{
    public string? Read(string name)
    {
        string path = Path.Combine(folder, name);
        if (!File.Exists(path)) return null;
        byte[]? content = File.ReadAllBytes(path);
        if (OperatingSystem.IsWindows()) content = WindowsCipher.Decipher(content);
        return content is null ? null : Encoding.UTF8.GetString(content);
    }

    public void Write(string name, string secret)
    {
        byte[] content = Encoding.UTF8.GetBytes(secret);
        Files.Replace(Path.Combine(folder, name), OperatingSystem.IsWindows() ? WindowsCipher.Encipher(content) : content, secret: true);
    }

    public void Delete(string name)
    {
        if (Directory.Exists(folder)) File.Delete(Path.Combine(folder, name));
    }
}
