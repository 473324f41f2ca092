namespace Wheelhouse.Control;

/// <summary>
/// A speed for the chassis in one number: metres a second forward and to the right, degrees a second to the left, all in tenths.
/// </summary>
public readonly record struct ChassisPacket(float X, float Y, float Z)
{
    const float Fastest = 3.5f, FastestTurn = 360;

    /// <summary>Lets the chassis go.</summary>
    public const ulong Released = Standing & ~1ul;

    /// <summary>Holds the chassis where it is.</summary>
    public const ulong Standing = 0x0E10468D;

    public ulong Pack() => 1 | Pack(X, Fastest) << 2 | Pack(Y, Fastest) << 9 | Pack(Z, FastestTurn) << 16;

    /// <summary>Null when the chassis is let go.</summary>
    public static ChassisPacket? Unpack(ulong bits) => (bits & 1) == 0 ? null
        : new(Unpack(bits >> 2 & 0x7F, Fastest), Unpack(bits >> 9 & 0x7F, Fastest), Unpack(bits >> 16 & 0x1FFF, FastestTurn));

    // As a single float ten times 0.7 is 7; as a double it falls short.
    static ulong Pack(float speed, float most) => (ulong)((int)(Math.Clamp(speed, -most, most) * 10) + (int)(most * 10));

    static float Unpack(ulong tenths, float most) => tenths / 10f - most;
}
