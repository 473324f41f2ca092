/*
 * Turns text into Base64 ciphertext and back; the overloads without a key read the configured one
 * anew on each call and pass it on.
 */
using System.Security.Cryptography;
using System.Text;

namespace Wheelhouse.Frame;

/// <summary>The cipher of the stores: AES in ECB mode, written as Base64.</summary>
public static class EncryptTool
{
    /// <summary>The key of this installation.</summary>
    internal static byte[] _keyArray => Encoding.ASCII.GetBytes(Configuration.Current.StoreKey);

    public static string EncryptString(string? toE) => EncryptString(toE, _keyArray);

    public static string DecryptString(string? toD) => DecryptString(toD, _keyArray);

    public static string EncryptString(string? toE, byte[] keyArray)
    {
        if (toE is null) throw new ArgumentException("加密内容不能为空");
        using var aes = Aes.Create();
        // AES takes 16, 24 or 32 bytes; a key of another length throws here.
        aes.Key = keyArray;
        return Convert.ToBase64String(aes.EncryptEcb(Encoding.UTF8.GetBytes(toE), PaddingMode.PKCS7));
    }

    public static string DecryptString(string? toD, byte[] keyArray)
    {
        if (toD is null) throw new ArgumentException("解密内容不能为空");
        using var aes = Aes.Create();
        aes.Key = keyArray;
        // Text that isn't Base64 throws a FormatException; a wrong key usually shows as a
        // CryptographicException from the padding check.
        return Encoding.UTF8.GetString(aes.DecryptEcb(Convert.FromBase64String(toD), PaddingMode.PKCS7));
    }
}
