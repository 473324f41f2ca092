using System.Security.Cryptography;
using System.Text;

namespace Wheelhouse.Frame;

/// <summary>The cipher of the stores: AES in ECB mode, written as Base64.</summary>
public static class EncryptTool
{
    /// <summary>This installation's key.</summary>
    public static byte[] Key => Encoding.ASCII.GetBytes(Configuration.Current.StoreKey);

    public static string EncryptString(string text) => EncryptString(text, Key);

    public static string EncryptString(string text, byte[] key)
    {
        using var aes = Aes.Create();
        aes.Key = key;
        return Convert.ToBase64String(aes.EncryptEcb(Encoding.UTF8.GetBytes(text), PaddingMode.PKCS7));
    }

    public static string DecryptString(string text, byte[] key)
    {
        using var aes = Aes.Create();
        aes.Key = key;
        return Encoding.UTF8.GetString(aes.DecryptEcb(Convert.FromBase64String(text), PaddingMode.PKCS7));
    }
}
