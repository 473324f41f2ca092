using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;

namespace Wheelhouse.Services;

/// <summary>A firmware file for the virtual robot: a line with its id and version, then bytes that follow from that line.</summary>
sealed record ServedModule(string Id, string Version, int Size)
{
    public string FileName => $"module_{Id}_{Version}.bin";

    // Made when first asked for; two threads that do so at once make the same
    public byte[] Bytes => field ??= Make();
    public string Digest => field ??= FirmwareService.Digest(Bytes);

    byte[] Make()
    {
        byte[] line = Encoding.ASCII.GetBytes($"{Id} {Version}\n"), bytes = new byte[Size];
        Shake(line, bytes);
        line.CopyTo(bytes, 0);
        return bytes;
    }

    /// <summary>Xorshift: the same bytes on every machine and in every version of the runtime, and quick.</summary>
    static void Shake(byte[] seed, Span<byte> bytes)
    {
        ulong state = BinaryPrimitives.ReadUInt64LittleEndian(MD5.HashData(seed));
        for (; bytes.Length >= sizeof(ulong); bytes = bytes[sizeof(ulong)..])
        {
            state ^= state << 13;
            state ^= state >> 7;
            state ^= state << 17;
            BinaryPrimitives.WriteUInt64LittleEndian(bytes, state);
        }
    }
}
