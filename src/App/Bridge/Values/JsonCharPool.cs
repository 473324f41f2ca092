using System.Buffers;
using Newtonsoft.Json;

namespace Wheelhouse.Bridge;

/// <summary>Lends JSON readers their buffer; a new one for each push would be two thirds of what a push allocates.</summary>
sealed class JsonCharPool : IArrayPool<char>
{
    public static readonly JsonCharPool Shared = new();

    public char[] Rent(int length) => ArrayPool<char>.Shared.Rent(length);
    public void Return(char[]? buffer) => ArrayPool<char>.Shared.Return(buffer!);
}
