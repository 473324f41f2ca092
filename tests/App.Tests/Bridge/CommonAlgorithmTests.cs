/*
 * Checks that each byte is XORed with a stream that depends only on its place, which makes
 * unscrambling the same operation: FF ^ 5A = A5 in the first place, AB ^ 4E = E5 in the third.
 */
using Wheelhouse.Frame;

namespace App.Tests.Bridge;

public class CommonAlgorithmTests
{
    [Theory]
    [InlineData("", "")]
    [InlineData("00000000", "5AD44EC0")]    // the stream itself: (0x5A + 0xB7) mod 256 ^ 0xC5 = 0xD4, ...
    [InlineData("FF00AB", "A5D4E5")]
    public void Each_byte_is_scrambled_by_its_place(string plain, string scrambled)
    {
        var algorithm = new ZylAlgorithmImpl(Start: 0x5A, Addend: 0xB7, Mask: 0xC5);
        Assert.Equal(scrambled, Convert.ToHexString(algorithm.SimpleEncrypt(Convert.FromHexString(plain))));
        Assert.Equal(plain.ToLowerInvariant(),
            ZylAlgorithmImpl.ToHexString(algorithm.SimpleDecrypt(Convert.FromHexString(scrambled))));
    }
}
