/*
 * Enciphers and deciphers bytes through two functions of crypt32, for SecretFiles on Windows. Both
 * directions share Convert, which gives null on failure. Encipher turns that into an IOException
 * with the system's message, while Decipher hands the null on, so that SecretFiles.Read reports no
 * secret.
 */
using System.Runtime.InteropServices;
using System.Runtime.Versioning;

namespace Wheelhouse;

/// <summary>Windows' own cipher, whose key is bound to the user's account.</summary>
[SupportedOSPlatform("windows")]
static unsafe partial class WindowsCipher
{
    /// <summary>
    /// Native code reads and fills this through a pointer, so the order and types of the fields
    /// must stay.
    /// </summary>
    struct Blob
    {
        public int Length;
        public byte* Data;
    }

    const int NeverAsk = 1;   // CRYPTPROTECT_UI_FORBIDDEN

    public static byte[] Encipher(byte[] data) =>
        Convert(data, encipher: true) ?? throw new IOException(Marshal.GetLastPInvokeErrorMessage());

    /// <summary>Null when it is damaged or another account's: then it is lost for good.</summary>
    public static byte[]? Decipher(byte[] data) => Convert(data, encipher: false);

    static byte[]? Convert(byte[] data, bool encipher)
    {
        fixed (byte* start = data)
        {
            Blob from = new() { Length = data.Length, Data = start }, to = default;
            bool done = encipher
                ? CryptProtectData(&from, null, null, null, null, NeverAsk, &to)
                : CryptUnprotectData(&from, null, null, null, null, NeverAsk, &to);
            if (!done) return null;
            // The result is copied before the native buffer, which the system allocated for it, is
            // freed.
            byte[] result = new ReadOnlySpan<byte>(to.Data, to.Length).ToArray();
            Marshal.FreeHGlobal((nint)to.Data);   // LocalFree, as the cipher wants it
            return result;
        }
    }

    /// <summary>
    /// SetLastError keeps the error code from which Encipher takes its message.
    /// </summary>
    [LibraryImport("crypt32", SetLastError = true)]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool CryptProtectData(Blob* from, void* name, Blob* salt, void* reserved, void* prompt, int flags, Blob* to);

    [LibraryImport("crypt32", SetLastError = true)]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool CryptUnprotectData(Blob* from, void* name, Blob* salt, void* reserved, void* prompt, int flags, Blob* to);
}
