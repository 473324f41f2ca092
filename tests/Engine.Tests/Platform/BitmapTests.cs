/*
 * Feeds damaged files to Bitmap.Read and expects an InvalidDataException for each, not a hang or
 * another error.
 */
namespace Engine.Tests.Platform;

public class BitmapTests
{
    /// <summary>
    /// Static fields are set in the order of their text, so this must stay above size, which
    /// searches it.
    /// </summary>
    static readonly byte[] jpeg = new Bitmap(16, 16, new byte[16 * 16 * 4]).ToJpeg();

    /// <summary>Where height and width stand in the frame's header.</summary>
    static readonly int size = jpeg.AsSpan().IndexOf([(byte)0xFF, (byte)0xC0]) + 5;

    /// <summary>
    /// The bytes 0x20, 0 are 8192 with the high byte first, put over height and width.
    /// </summary>
    public static TheoryData<string, byte[]> Damaged => new()
    {
        { "empty", [] },
        { "ends within a segment that is skipped", [0xFF, 0xD8, 0xFF, 0xE0, 0x10] },
        { "claims 8192 by 8192 pixels", [.. jpeg[..size], 0x20, 0, 0x20, 0, .. jpeg[(size + 4)..]] },
    };

    /// <summary>
    /// Read runs on another thread, so the timeout can end the test even if Read never returns.
    /// </summary>
    [Theory(Timeout = Patience.Milliseconds), MemberData(nameof(Damaged))]
    public async Task A_damaged_picture_is_refused(string how, byte[] file) =>
        Assert.True(await Record.ExceptionAsync(() => Task.Run(() => Bitmap.Read(file))) is InvalidDataException, how);
}
