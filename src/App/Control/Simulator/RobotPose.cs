using System.Buffers.Binary;
using System.Numerics;

namespace Wheelhouse.Control;

/// <summary>Where a simulated robot is and how it moves, as other machines are told. Any bytes read as a pose that can be shown.</summary>
public readonly record struct RobotPose()
{
    /// <summary>The bytes that a pose takes.</summary>
    public const int Size = Values * sizeof(short);

    const int Values = 13;

    /// <summary>Each value is sent as a whole number of these: millimetres, parts of a unit, hundredths of a degree.</summary>
    const float Metre = 1000, Unit = 30_000, Degree = 100;

    /// <summary>Metres a second that no robot reaches.</summary>
    const float Fastest = 8;

    public Vector3 Position { get; init; }
    public Quaternion Rotation { get; init; } = Quaternion.Identity;
    public Vector3 Velocity { get; init; }

    /// <summary>The head's angles in degrees: up, and to the right of the chassis' front.</summary>
    public float Pitch { get; init; }
    public float Yaw { get; init; }

    /// <summary>What is left of the health, from 0 to 1.</summary>
    public float Health { get; init; } = 1;

    public static RobotPose Of(SimulatedRobot robot) => new()
    {
        Position = robot.Node.WorldPosition,
        Rotation = robot.Node.WorldRotation,
        Velocity = robot.Body.Velocity,
        Pitch = robot.Attitude.Pitch,
        Yaw = robot.Attitude.YawOpposite,
        Health = robot.Health,
    };

    /// <returns>The part of the buffer that was written.</returns>
    public Span<byte> Write(Span<byte> buffer)
    {
        var (place, turn, speed) = (Position * Metre, Rotation * Unit, Velocity * Metre);
        ReadOnlySpan<float> values =
        [
            place.X, place.Y, place.Z, turn.X, turn.Y, turn.Z, turn.W, speed.X, speed.Y, speed.Z,
            Pitch * Degree, Yaw * Degree, Health * Unit,
        ];
        for (int i = 0; i < Values; i++)
            BinaryPrimitives.WriteInt16LittleEndian(buffer[(i * sizeof(short))..], short.CreateSaturating(MathF.Round(values[i])));
        return buffer[..Size];
    }

    public static RobotPose Read(ReadOnlySpan<byte> bytes)
    {
        Span<float> values = stackalloc float[Values];
        for (int i = 0; i < Values; i++) values[i] = BinaryPrimitives.ReadInt16LittleEndian(bytes[(i * sizeof(short))..]);
        var turn = new Quaternion(values[3], values[4], values[5], values[6]);
        return new()
        {
            Position = new Vector3(values[..3]) / Metre,
            Rotation = turn == default ? Quaternion.Identity : Quaternion.Normalize(turn),
            Velocity = Vector3.Clamp(new Vector3(values[7..10]) / Metre, new(-Fastest), new(Fastest)),
            Pitch = values[10] / Degree,
            Yaw = values[11] / Degree,
            Health = Math.Clamp(values[12] / Unit, 0, 1),
        };
    }
}
