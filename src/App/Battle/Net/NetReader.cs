/*
 * Decodes packed bytes in the order in which they were written. Open copies a buffer in, Get and
 * Take consume it from the front, and End or Last demands that nothing is left over. The stream is
 * reused, so each Open replaces what was there before. NetRoom cuts messages out of a packet with
 * one reader and reads their bodies with another.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Text;
using Wheelhouse.Control;
using static Wheelhouse.Battle.BadMessageException;

namespace Wheelhouse.Battle;

/// <summary>Unpacks what a <see cref="NetWriter"/> packed. Anything else gives a <see cref="BadMessageException"/>.</summary>
public sealed class NetReader() : BinaryReader(new MemoryStream(), Encoding.UTF8)
{
    public int Left => (int)(BaseStream.Length - BaseStream.Position);

    public NetReader Open(ReadOnlySpan<byte> bytes)
    {
        BaseStream.SetLength(0);
        BaseStream.Write(bytes);
        BaseStream.Position = 0;
        return this;
    }

    public T Get<T>()
    {
        // Reading past the end throws an EndOfStreamException, which is an IOException, and a
        // whole number of too many bytes a FormatException. Both become the error that the room
        // counts against the sender.
        try { return Read<T>(); }
        catch (Exception error) when (error is IOException or FormatException) { throw new BadMessageException("a value is cut off"); }
    }

    /// <summary>The value with which the message must end.</summary>
    public T Last<T>()
    {
        var value = Get<T>();
        End();
        return value;
    }

    /// <summary>
    /// The span points into the reader's own buffer, so it holds only until the next Open.
    /// </summary>
    public ReadOnlySpan<byte> Take(int count)
    {
        ThrowUnless(count >= 0 && count <= Left, "a length is wrong");
        BaseStream.Position += count;
        return ((MemoryStream)BaseStream).GetBuffer().AsSpan((int)BaseStream.Position - count, count);
    }

    public void End() => ThrowUnless(Left == 0, "a message is too long");

    T Read<T>()
    {
        // A kind is one raw byte that isn't checked here; the room's handlers refuse one they
        // don't expect.
        if (typeof(T) == typeof(NetMessage)) return As(ReadByte());
        if (typeof(T) == typeof(int) || typeof(T) == typeof(uint)) return As(Read7BitEncodedInt());
        if (typeof(T) == typeof(bool)) return As(ReadBoolean());
        if (typeof(T) == typeof(long)) return As(Read7BitEncodedInt64());
        if (typeof(T) == typeof(float)) return As(Number());
        if (typeof(T) == typeof(string)) return As(ReadString());
        if (typeof(T) == typeof(Vector3)) return As(new Vector3(Number(), Number(), Number()));
        if (typeof(T) == typeof(Quaternion)) return As(new Quaternion(Number(), Number(), Number(), Number()));
        if (typeof(T) == typeof(RobotPose)) return As(RobotPose.Read(Take(RobotPose.Size)));
        if (!typeof(T).IsEnum) throw new NotSupportedException($"A {typeof(T).Name} can't be received");
        var member = As(Read7BitEncodedInt());
        // A number that names no member stops here.
        ThrowUnless(Enum.IsDefined(typeof(T), member!), "a value is out of range");
        return member;

        static T As<TRead>(TRead value) => Unsafe.As<TRead, T>(ref value);
    }

    float Number()
    {
        float number = ReadSingle();
        ThrowUnless(float.IsFinite(number), "a value is no number");
        return number;
    }
}
