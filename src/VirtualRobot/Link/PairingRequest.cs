using System.Buffers.Binary;
using System.Text;
using Engine;
using Wheelhouse.Computer;
using ZXing.Common;

namespace Wheelhouse.Virtual;

/// <summary>What a pairing code asks of a robot: to join a network and to find an application there.</summary>
public sealed record PairingRequest(string Name, string Password, ulong AppID) : WiFiAccess(Name, Password)
{
    /// <summary>Two bytes of lengths, then the application's id.</summary>
    const int Start = 10;

    /// <summary>Reads the picture of a code, which stands on its head; null if it holds no request.</summary>
    public static PairingRequest? Read(Bitmap picture)
    {
        var upright = new BitMatrix(picture.Width, picture.Height);
        for (int y = 0; y < picture.Height; y++)
        {
            for (int x = 0; x < picture.Width; x++)
                upright[x, picture.Height - 1 - y] = picture.Rgba[(y * picture.Width + x) * 4] < 128;
        }
        if (upright.getEnclosingRectangle() is not [var left, var top, var width, var height]) return null;
        var modules = new BitMatrix(width, height);
        for (int y = 0; y < height; y++)
            for (int x = 0; x < width; x++) modules[x, y] = upright[left + x, top + y];
        string text = new ZXing.QrCode.Internal.Decoder().decode(modules, null)?.Text ?? "";
        byte[] bytes = new byte[text.Length];
        return Convert.TryFromBase64String(text, bytes, out int length)
            ? Parse(Configuration.Current.Scrambler.SimpleDecrypt(bytes.AsSpan(0, length))) : null;
    }

    /// <summary>The length of the country before the name is not told, so the parts are counted from the end.</summary>
    static PairingRequest? Parse(ReadOnlySpan<byte> code)
    {
        if (code.Length < Start) return null;
        int header = BinaryPrimitives.ReadUInt16LittleEndian(code);
        int nameLength = header & 0x3F, passwordLength = header >> 6 & 0x1F, accessPointLength = (header & 0x800) != 0 ? 6 : 0;
        int name = code.Length - accessPointLength - passwordLength - nameLength;
        return name < Start ? null : new(
            Encoding.UTF8.GetString(code.Slice(name, nameLength)),
            Encoding.UTF8.GetString(code.Slice(name + nameLength, passwordLength)),
            BinaryPrimitives.ReadUInt64LittleEndian(code[2..]));
    }
}
