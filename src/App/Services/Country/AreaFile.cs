/*
 * Decodes protocol buffers straight from their tags, without generated classes. Both public
 * methods load a whole file and let Messages cut out the nested messages of one field, which Read
 * turns into places; a border has one more level, its rings. Other fields are skipped.
 */
using Google.Protobuf;
using static Google.Protobuf.WireFormat;

namespace Wheelhouse.Services;

/// <summary>Reads the files that say where countries are. They come as protocol buffers.</summary>
static class AreaFile
{
    public static ZylACCityListModel ReadTowns(string path) => new([.. Messages(Open(path), 1).Select(town => Read(town, 2))]);

    /// <param name="area">The code that the file is named after, and repeats.</param>
    public static ZylACBorderLineModel ReadBorder(string path, string area) => new(area, [.. Messages(Open(path), 2).Select(Ring)]);

    /// <summary>
    /// A corner has its latitude in field 1 and its longitude in 2, where a town has them in 2 and
    /// 3.
    /// </summary>
    static ZylACPolygonList Ring(CodedInputStream input) =>
        new([.. from corner in Messages(input, 1) let place = Read(corner, 1) select new ZylACLatLngPair(place.lat, place.lng)]);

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
    static ZylACCityModel Read(CodedInputStream input, int field)
    {
        string area = "";
        // Null tells a missing coordinate from a true 0, and a missing one fails the whole file.
        int? latitude = null, longitude = null;
        while (input.ReadTag() is var tag and not 0)
        {
            // For a corner, field 1 could be latitude or code; the wire type within the tag keeps
            // them apart.
            if (tag == MakeTag(field, WireType.Varint)) latitude = input.ReadInt32();
            else if (tag == MakeTag(field + 1, WireType.Varint)) longitude = input.ReadInt32();
            else if (tag == MakeTag(1, WireType.LengthDelimited)) area = input.ReadString();
            else input.SkipLastField();
        }
        return new(area, latitude ?? throw Missing("latitude"), longitude ?? throw Missing("longitude"));
    }

    static InvalidDataException Missing(string what) => new($"A place has no {what}");
}
