namespace Wheelhouse.Bridge;

/// <summary>The tests that <see cref="ZylKeys.ZylCommonTest"/> starts and stops.</summary>
public static class ZylCommonTestID
{
    public const long StartRecordSound = 0;
    public const long StopRecordSound = 1;
    public const long PlayRecordSound = 2;
    public const long StartRecordVideo = 3;
    public const long StopRecordVideo = 4;
    public const long PlayRecordVideo = 5;
}
