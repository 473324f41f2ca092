namespace Wheelhouse.Frame;

/// <summary>
/// Scrambles bytes so that they can't be read at a glance. It has no key and hides no secret:
/// its three constants are configuration, shared with the robot and with everything already stored.
/// </summary>
public sealed record ZylAlgorithmImpl(byte Start, byte Addend, byte Mask)
{
    public byte[] SimpleEncrypt(ReadOnlySpan<byte> data)
    {
        byte[] scrambled = data.ToArray();
        byte state = Start;
        foreach (ref byte b in scrambled.AsSpan())
        {
            b ^= state;
            state = (byte)(state + Addend ^ Mask);
        }
        return scrambled;
    }

    /// <summary>Brings scrambled bytes back, by scrambling them once more.</summary>
    public byte[] SimpleDecrypt(ReadOnlySpan<byte> data) => SimpleEncrypt(data);

    public static string ToHexString(ReadOnlySpan<byte> data) => Convert.ToHexStringLower(data);
}
