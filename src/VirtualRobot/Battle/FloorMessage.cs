/*
 * Packs what robots tell each other into a few bytes and unpacks it again. Write and Read mirror
 * each other: an offset, width or order changed in one must change in the other, and for all
 * robots of a floor alike. Write casts its values down to bytes; Read checks kind, length and
 * ranges, and a state's position against the arena, before it builds a message. Fields that a kind
 * doesn't carry keep their defaults after reading.
 */
using System.Buffers.Binary;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.World;

namespace Wheelhouse.Virtual;

/// <summary>
/// The values travel as the first byte, from 0 for State to 3 for SkillBeam, so another order would
/// change what the messages mean.
/// </summary>
public enum FloorMessageKind : byte { State, Shot, Hit, SkillBeam }

/// <summary>What one robot tells the others on its floor. The first byte is the kind, and each kind has a fixed length.</summary>
public readonly record struct FloorMessage(FloorMessageKind Kind)
{
    public const int Nobody = -1;

    /// <summary>
    /// A state's pose follows 8 single bytes: kind, sequence, player, side and four of colour. A
    /// hit or a beam has its target in bytes 3 to 6, which makes 7 in all.
    /// </summary>
    const int PoseAt = 8, StateSize = PoseAt + RobotPose.Size, TargetAt = 3, AimedSize = TargetAt + sizeof(int);
    /// <summary>
    /// Read accepts player ids from 0 to 15 and plates from 1 to 6.
    /// </summary>
    const int Players = 16, Plates = 6;

    /// <summary>Counts states, which may overtake each other.</summary>
    public byte Sequence { get; init; }
    public int PlayerID { get; init; }
    public bool IsRed { get; init; }
    public Color Light { get; init; }
    public RobotPose Pose { get; init; }

    /// <summary>The gun of a shot or a hit.</summary>
    public ZylGunType Gun { get; init; }

    /// <summary>The peer whose robot a hit or a skill's beam has reached.</summary>
    public int Target { get; init; }
    public int Plate { get; init; }
    public int Skill { get; init; }

    /// <returns>The part of the buffer that was written.</returns>
    public Span<byte> Write(Span<byte> buffer)
    {
        buffer[0] = (byte)Kind;
        switch (Kind)
        {
            case FloorMessageKind.State:
                buffer[1] = Sequence;
                buffer[2] = (byte)PlayerID;
                buffer[3] = Convert.ToByte(IsRed);
                buffer[4] = Light.R;
                buffer[5] = Light.G;
                buffer[6] = Light.B;
                buffer[7] = Light.A;
                Pose.Write(buffer[PoseAt..]);
                return buffer[..StateSize];
            case FloorMessageKind.Shot:
                buffer[1] = (byte)Gun;
                return buffer[..2];
            case FloorMessageKind.Hit:
                buffer[1] = (byte)Gun;
                buffer[2] = (byte)Plate;
                break;
            default:
                // The skill fills bytes 1 and 2, where a hit has its gun and plate, so the target
                // starts at byte 3 in both kinds.
                BinaryPrimitives.WriteUInt16LittleEndian(buffer[1..], (ushort)Skill);
                break;
        }
        BinaryPrimitives.WriteInt32LittleEndian(buffer[TargetAt..], Target);
        return buffer[..AimedSize];
    }

    /// <returns>Null for bytes that no robot would send.</returns>
    public static FloorMessage? Read(ReadOnlySpan<byte> bytes) => bytes switch
    {
        [(byte)FloorMessageKind.State, var sequence, < Players and var id, <= 1 and var red, var r, var g, var b, var a, .. var rest]
            when rest.Length == RobotPose.Size && RobotPose.Read(rest) is var pose && ArenaPlan.Contains(pose.Position) =>
            new(FloorMessageKind.State) { Sequence = sequence, PlayerID = id, IsRed = red == 1, Light = new(r, g, b, a), Pose = pose },
        [(byte)FloorMessageKind.Shot, <= (byte)ZylGunType.Infrared and var gun] => new(FloorMessageKind.Shot) { Gun = (ZylGunType)gun },
        [(byte)FloorMessageKind.Hit, <= (byte)ZylGunType.Infrared and var gun, >= 1 and <= Plates and var plate, ..]
            when bytes.Length == AimedSize =>
            new(FloorMessageKind.Hit) { Gun = (ZylGunType)gun, Plate = plate, Target = ReadTarget(bytes) },
        [(byte)FloorMessageKind.SkillBeam, ..]
            when bytes.Length == AimedSize && BinaryPrimitives.ReadUInt16LittleEndian(bytes[1..]) is var skill
                && SkillsModule.IsBeam(skill) =>
            new(FloorMessageKind.SkillBeam) { Skill = skill, Target = ReadTarget(bytes) },
        _ => null,
    };

    /// <summary>
    /// Needs bytes 3 to 6 to be there; Read compares the length with AimedSize before it calls
    /// this.
    /// </summary>
    static int ReadTarget(ReadOnlySpan<byte> bytes) => BinaryPrimitives.ReadInt32LittleEndian(bytes[TargetAt..]);

}
