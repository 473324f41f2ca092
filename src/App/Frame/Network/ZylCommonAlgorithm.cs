namespace Wheelhouse.Frame;

/// <summary>The codings that broadcasts, pairing codes and preferences share: the configured scrambler, and Base64.</summary>
public static class ZylCommonAlgorithm
{
    public static byte[] SimpleEncrypt(ReadOnlySpan<byte> data) => Configuration.Current.Scrambler.SimpleEncrypt(data);
    public static byte[] SimpleDecrypt(ReadOnlySpan<byte> data) => Configuration.Current.Scrambler.SimpleDecrypt(data);

    public static string Base64Encode(ReadOnlySpan<byte> data) => Convert.ToBase64String(data);

    /// <exception cref="FormatException">The text is no Base64.</exception>
    public static byte[] Base64Decode(string text) => Convert.FromBase64String(text);

    /// <summary>Always null: scrambled data is not signed.</summary>
    public static string? GetSignature() => null;
}
