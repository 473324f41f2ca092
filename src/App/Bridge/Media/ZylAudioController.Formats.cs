using System.Diagnostics.CodeAnalysis;
using System.Runtime.InteropServices;

namespace Wheelhouse.Bridge;

// Conversions between floats from -1 to 1 and 16-bit samples, low byte first. A result array of the right length is used again.
public sealed partial class ZylAudioController
{
    const float FullScale = 32768;

    /// <summary>Copies elements out of the device library's data, which is gone after its callback.</summary>
    public static T[] GetNativeArray<T>(ReadOnlySpan<byte> data, int count) where T : struct =>
        MemoryMarshal.Cast<byte, T>(data)[..count].ToArray();

    public static int ShortArrayToFloatArray(short[] samples, int count, [NotNull] ref float[]? result)
    {
        Array.Resize(ref result, count);
        for (int i = 0; i < count; i++) result[i] = samples[i] / FullScale;
        return count;
    }

    /// <summary>A sample of 1 or more becomes the largest there is; cut to 16 bits, it would click.</summary>
    public static int FloatArrayToByteArray(float[] samples, int count, [NotNull] ref byte[]? result)
    {
        Array.Resize(ref result, count * sizeof(short));
        for (int i = 0; i < count; i++)
            FloatToByteArray(Math.Clamp(samples[i] * FullScale, short.MinValue, short.MaxValue)).CopyTo(result, i * sizeof(short));
        return result.Length;
    }

    public static int ByteArrayToFloatArray(byte[] bytes, int count, int bytesPerValue, [NotNull] ref float[]? result)
    {
        Array.Resize(ref result, count / bytesPerValue);
        for (int i = 0; i < result.Length; i++) result[i] = BytesToFloat(bytes.AsSpan(i * bytesPerValue, bytesPerValue)) / short.MaxValue;
        return result.Length;
    }

    // These three don't scale
    public static byte[] FloatToByteArray(float value) => [(byte)(int)value, (byte)((int)value >> 8)];
    public static byte[] ShortToByteArray(float value) => FloatToByteArray(value);
    public static float BytesToFloat(ReadOnlySpan<byte> bytes) => (short)(bytes[0] | (bytes.Length > 1 ? bytes[1] << 8 : 0));

    /// <summary>Expands A-law bytes (ITU-T G.711) to linear samples.</summary>
    public static short[] AlawExpand(int count, byte[] bytes) => Array.ConvertAll(bytes[..count], static coded =>
    {
        int bits = coded ^ 0x55, exponent = bits >> 4 & 7, step = (bits & 0xF) << 4 | 8;
        int size = exponent == 0 ? step : (step | 0x100) << exponent - 1;
        return (short)(bits >= 0x80 ? size : -size);
    });
}
