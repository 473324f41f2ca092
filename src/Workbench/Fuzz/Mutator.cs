/*
 * Turns a good input into a damaged one that still resembles it, so that it gets past a reader's
 * first checks. Change decides whether the damage goes inside the wrapping or onto it, and whether
 * the input is treated as text or as bytes. Every choice draws from the one random generator, so
 * adding, dropping or reordering a draw changes all copies that a seed gives.
 */
using System.Text;

namespace Wheelhouse.Workbench;

/// <summary>Makes changed copies of good input. The same random numbers give the same copies.</summary>
public sealed class Mutator(Random random)
{
    /// <summary>Limits of bytes, of 32-bit and 7-bit numbers, floats that are NaN, infinite or huge, and broken UTF-8.</summary>
    static readonly byte[][] edges =
    [
        [0], [1], [0x7F], [0x80], [0xFF], [0, 0, 0, 0], [0xFF, 0xFF, 0xFF, 0xFF], [0xFF, 0xFF, 0xFF, 0x7F], [0, 0, 0, 0x80],
        [0xFF, 0xFF, 0xFF, 0xFF, 0x07], [0xFF, 0xFF, 0xFF, 0xFF, 0x0F], [0x80, 0x80, 0x80, 0x80, 0x08], [0x7F, 0xFF], [0x40, 0],
        [0, 0, 0xC0, 0x7F], [0, 0, 0x80, 0x7F], [0xFF, 0xFF, 0x7F, 0x7F], [0xFF, 0xFF, 0x7F, 0xFF], [0xED, 0xA0, 0x80],
    ];

    readonly TextMutator texts = new(random);

    /// <param name="other">Another good input of the same reader, to splice from.</param>
    public Copy Change(Sample sample, byte[] other)
    {
        // One in ten wrapped samples is damaged after wrapping, which tests the cipher or frame
        // itself. The others are damaged first and then wrapped, so the damage reaches the reader
        // behind it.
        bool isOuter = sample.Wrap is not null && random.Next(10) == 0;
        byte[] good = isOuter ? sample.Wrap!(sample.Plain) : sample.Plain;
        byte[] changed = isOuter ? ChangeBytes(good, other) : Change(good, other);
        return new(sample, good, changed, isOuter ? changed : sample.Wrap?.Invoke(changed) ?? changed);
    }

    byte[] Change(byte[] good, byte[] other) =>
        random.Next(3) > 0 && IsText(good) ? Encoding.UTF8.GetBytes(texts.Change(Encoding.UTF8.GetString(good))) : ChangeBytes(good, other);

    /// <summary>
    /// Zeros at the end are ignored as padding. Bytes 0 to 8 elsewhere mean binary data, while tabs
    /// and line breaks pass; empty input is not text.
    /// </summary>
    static bool IsText(ReadOnlySpan<byte> bytes) =>
        System.Text.Unicode.Utf8.IsValid(bytes) && bytes.TrimEnd((byte)0) is [_, ..] text && !text.ContainsAnyInRange((byte)0, (byte)8);

    byte[] ChangeBytes(byte[] bytes, byte[] other)
    {
        // At least one change; each is followed by another in one of three cases, so 1.5 on
        // average.
        do bytes = ChangeOnce(bytes, other);
        while (random.Next(3) == 0);
        return bytes;
    }

    byte[] ChangeOnce(byte[] bytes, byte[] other)
    {
        // The position may be the very end, so that input can grow there and empty input works.
        // The end lies up to 16 bytes further.
        int at = random.Next(bytes.Length + 1), end = Math.Min(bytes.Length, at + random.Next(1, 17));
        byte[] edge = edges[random.Next(edges.Length)];
        return random.Next(10) switch
        {
            0 or 1 when at < bytes.Length => Replace(1, [(byte)(bytes[at] ^ 1 << random.Next(8))]),
            2 => Replace(1, [(byte)random.Next(256)]),
            3 => Replace(1, edge),
            4 => bytes[..at],
            5 => Replace(end - at, []),
            6 => Replace(0, bytes[at..end]),
            7 => [.. bytes[..at], .. other[random.Next(other.Length + 1)..]],
            _ => Replace(edge.Length, edge),
        };

        // A count of 0 inserts, and an empty replacement removes. At 8 of 10 bytes, an edge of 4
        // replaces the last 2 and leaves 12.
        byte[] Replace(int count, byte[] with) => [.. bytes[..at], .. with, .. bytes[Math.Min(bytes.Length, at + count)..]];
    }
}
