using Google.Protobuf;
using static Google.Protobuf.WireFormat;

namespace Wheelhouse.Bridge;

/// <summary>Reads the files that say where countries are. They come as protocol buffers.</summary>
static class AreaFile
{
    public static (string Area, MapPoint Place)[] ReadTowns(string path) => [.. Messages(Open(path), 1).Select(town => Read(town, 2))];

    /// <summary>A border is made of rings: islands have their own.</summary>
    public static MapPoint[][] ReadBorder(string path) =>
        [.. Messages(Open(path), 2).Select(ring => Messages(ring, 1).Select(corner => Read(corner, 1).Place).ToArray())];

    static CodedInputStream Open(string path) => new(File.ReadAllBytes(path));

    static IEnumerable<CodedInputStream> Messages(CodedInputStream input, int field)
    {
        while (input.ReadTag() is var tag and not 0)
        {
            if (tag == MakeTag(field, WireType.LengthDelimited)) yield return input.ReadBytes().CreateCodedInput();
            else input.SkipLastField();
        }
    }

    /// <param name="field">The number of the latitude; the longitude has the next one.</param>
    static (string Area, MapPoint Place) Read(CodedInputStream input, int field)
    {
        string area = "";
        int? latitude = null, longitude = null;
        while (input.ReadTag() is var tag and not 0)
        {
            if (tag == MakeTag(field, WireType.Varint)) latitude = input.ReadInt32();
            else if (tag == MakeTag(field + 1, WireType.Varint)) longitude = input.ReadInt32();
            else if (tag == MakeTag(1, WireType.LengthDelimited)) area = input.ReadString();
            else input.SkipLastField();
        }
        return (area, new(latitude ?? throw Missing("latitude"), longitude ?? throw Missing("longitude")));
    }

    static InvalidDataException Missing(string what) => new($"A place has no {what}");
}
