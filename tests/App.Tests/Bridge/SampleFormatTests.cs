/*
 * Checks A-law expansion on single codes, then sends samples from shorts to floats, to
 * little-endian bytes and back to floats.
 */
using static Wheelhouse.Bridge.ZylAudioController;

namespace App.Tests.Bridge;

public class SampleFormatTests
{
    [Theory]
    [InlineData(0xD5, 8), InlineData(0x55, -8), InlineData(0xC5, 264), InlineData(0x80, 5504)]
    [InlineData(0xAA, 32256), InlineData(0x2A, -32256)]
    public void A_law_is_expanded_as_the_standard_lists_it(byte coded, short sample) => Assert.Equal([sample], AlawExpand(1, [coded, 0]));

    [Fact]
    public void Samples_keep_their_sign_and_size_in_every_format()
    {
        float[]? floats = new float[9];
        byte[]? bytes = null;
        // Nine elements go in and three come back, so the array must be replaced to fit the count.
        // Shorts are divided by 32768, but the bytes further down by 32767, which takes
        // short.MinValue slightly below -1.
        Assert.Equal(3, ShortArrayToFloatArray([short.MinValue, -2, 0x4000, 7], 3, ref floats));
        Assert.Equal([-1, -2 / 32768f, 0.5f], floats);

        Assert.Equal(8, FloatArrayToByteArray([.. floats, 1], 4, ref bytes));
        Assert.Equal("0080" + "FEFF" + "0040" + "FF7F", Convert.ToHexString(bytes));

        Assert.Equal(4, ByteArrayToFloatArray(bytes, 8, 2, ref floats));
        Assert.Equal([-32768 / 32767f, -2 / 32767f, 16384 / 32767f, 1], floats);
    }
}
