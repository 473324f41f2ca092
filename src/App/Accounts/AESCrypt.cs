using System.Security.Cryptography;
using System.Text;
using Wheelhouse.Frame;

namespace Wheelhouse.Accounts;

/// <summary>Enciphers texts with AES-128 in CBC mode. The key is cut or filled to 16 bytes; the vector must have just as many.</summary>
public static class AESCrypt
{
    /// <param name="toHexCode">Hexadecimal digits in place of Base64.</param>
    public static string encryptAES(string text, string key, string iv, bool toHexCode)
    {
        using var aes = Cipher(key);
        byte[] data = aes.EncryptCbc(Encoding.UTF8.GetBytes(text), Encoding.UTF8.GetBytes(iv));
        return toHexCode ? hexStringFromData(data) : Convert.ToBase64String(data);
    }

    /// <summary>Deciphers a text. One that can't be deciphered is logged and gives the empty text.</summary>
    public static string decryptAES(string text, string key, string iv, bool fromHexCode)
    {
        try
        {
            using var aes = Cipher(key);
            byte[] data = fromHexCode ? dataFromHexString(text) : Convert.FromBase64String(text);
            return Encoding.UTF8.GetString(aes.DecryptCbc(data, Encoding.UTF8.GetBytes(iv)));
        }
        catch (Exception error) when (error is FormatException or ArgumentException or CryptographicException)
        {
            Debuger.LogError($"AESDecrypt Failed : {error.Message}");
            return "";
        }
    }

    public static string hexStringFromData(byte[]? data) => Convert.ToHexString(data ?? []);

    public static byte[] dataFromHexString(string text) => Convert.FromHexString(text);

    static Aes Cipher(string key)
    {
        byte[] bytes = Encoding.UTF8.GetBytes(key);
        Array.Resize(ref bytes, 16);
        var aes = Aes.Create();
        aes.Key = bytes;
        return aes;
    }
}
