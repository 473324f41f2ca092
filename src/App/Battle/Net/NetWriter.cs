/*
 * Packs values for a NetReader, which must ask for the same types in the same order. Clear starts
 * anew in the same buffer, Put appends and returns the writer for chaining, and Written shows the
 * result without a copy. That span must be used before the writer is cleared or written to again.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Text;
using Wheelhouse.Control;

namespace Wheelhouse.Battle;

/// <summary>Packs values into a buffer that is used again and again. Whole numbers take seven bits a byte.</summary>
public sealed class NetWriter() : BinaryWriter(new MemoryStream(), Encoding.UTF8)
{
    public ReadOnlySpan<byte> Written => ((MemoryStream)OutStream).GetBuffer().AsSpan(0, (int)OutStream.Length);

    public NetWriter Clear()
    {
        OutStream.SetLength(0);
        return this;
    }

    public NetWriter Put<T>(T value)
    {
        if (typeof(T) == typeof(NetMessage)) Write(Unsafe.As<T, byte>(ref value));
        else if (typeof(T) == typeof(int) || typeof(T) == typeof(uint) || typeof(T).IsEnum)
            Write7BitEncodedInt(Unsafe.As<T, int>(ref value));
        else if (value is bool flag) Write(flag);
        else if (value is long whole) Write7BitEncodedInt64(whole);
        else if (value is float number) Write(number);
        else if (value is string text) Write(text);
        else if (value is Vector3 vector) Put(vector.X).Put(vector.Y).Put(vector.Z);
        else if (value is Quaternion turn) Put(turn.X).Put(turn.Y).Put(turn.Z).Put(turn.W);
        else if (value is RobotPose pose) Write(pose.Write(stackalloc byte[RobotPose.Size]));
        else throw new NotSupportedException($"A {typeof(T).Name} can't be sent");
        return this;
    }

    /// <summary>Adds a message, its kind and body, to a packet.</summary>
    public NetWriter PutMessage(ReadOnlySpan<byte> message)
    {
        // The length lets the receiver cut packets into messages: 200 bytes take 202 here.
        Put(message.Length).Write(message);
        return this;
    }
}
