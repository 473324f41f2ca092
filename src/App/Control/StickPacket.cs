namespace Wheelhouse.Control;

/// <summary>
/// Both sticks as the robot is told of them, in one number: each way from -1 to 1, and whether a stick is touched.
/// </summary>
public readonly record struct StickPacket(
    float LeftVertical, float LeftHorizontal, float RightVertical, float RightHorizontal,
    bool LeftTouched, bool RightTouched, ulong Mode = 0)
{
    // Four channels of 11 bits, then the touches and the mode.
    const int Channel = 11, Middle = 1024, Reach = 660;

    public bool IsCentred => this is { LeftVertical: 0, LeftHorizontal: 0, RightVertical: 0, RightHorizontal: 0 };

    public ulong Pack() =>
        Pack(LeftVertical) | Pack(LeftHorizontal) << Channel | Pack(RightVertical) << 2 * Channel | Pack(RightHorizontal) << 3 * Channel
        | (LeftTouched ? 1ul : 0) << 44 | (RightTouched ? 1ul : 0) << 45 | Mode << 46;

    public static StickPacket Unpack(ulong bits) => new(
        Unpack(bits, 0), Unpack(bits, 1), Unpack(bits, 2), Unpack(bits, 3), (bits >> 44 & 1) != 0, (bits >> 45 & 1) != 0, bits >> 46);

    /// <summary>What the robot makes of one way of a stick.</summary>
    public static float Round(float stick) => Unpack(Pack(stick), 0);

    // NaN would arrive as more than full speed backward
    static ulong Pack(float stick) => float.IsNaN(stick) ? Middle : (ulong)(2 * Reach * Math.Clamp((stick + 1) / 2, 0, 1) - Reach + Middle);

    static float Unpack(ulong bits, int channel) => ((float)(bits >> channel * Channel & (1 << Channel) - 1) - Middle) / Reach;
}
