/*
 * Turns an XML book of sounds into lookup tables of recipes by name. The constructor reads groups,
 * timbres and chords first, because sounds, loops and music refer to them by name. Each kind of
 * element has a reader method, which fetches attributes through Text, Words and Number. Read wraps
 * these readers and adds the position in the file to their errors. Own holds the embedded book,
 * parsed when first asked for.
 */
using System.Collections.Frozen;
using System.Globalization;
using System.Xml;
using System.Xml.Linq;
using Engine;
using Engine.Synthesis;

namespace Wheelhouse.Frame;

/// <summary>All sounds and music of the program, read from a file such as Resources/Sounds/Sounds.xml.</summary>
public sealed class SoundBook
{
    static readonly Lazy<SoundBook> own =
        new(static () => new(XElement.Load(typeof(SoundBook).Assembly.GetManifestResourceStream("Sounds.xml")!, LoadOptions.SetLineInfo)));

    readonly FrozenDictionary<string, SoundGroup> groups;
    readonly FrozenDictionary<string, Timbre> timbres;
    readonly FrozenDictionary<string, double[]> chords;

    /// <summary>The sounds that the program comes with.</summary>
    public static SoundBook Own => own.Value;

    public FrozenDictionary<string, Sound> Sounds { get; }
    public FrozenDictionary<string, Hum> Hums { get; }
    public FrozenDictionary<string, Tune> Tunes { get; }
    public IEnumerable<Recipe> All => [.. Tunes.Values, .. Hums.Values, .. Sounds.Values];

    public SoundBook(XElement book)
    {
        // The order of these assignments matters: Sound, Hum, Tune and Layer look names up in the
        // three fields that are filled first.
        groups = Elements("Group", Group).ToFrozenDictionary(g => g.Name);
        timbres = Elements("Timbre", e => new Timbre(Text(e, "name"), [.. e.Elements().Select(Source)])).ToFrozenDictionary(t => t.Name);
        chords = Elements("Chord", e => e).ToFrozenDictionary(e => Text(e, "name"), e => Words(e, "tones").Select(Number).ToArray());
        Sounds = Elements("Sound", Sound).ToFrozenDictionary(s => s.Name);
        Hums = Elements("Loop", Hum).ToFrozenDictionary(h => h.Name);
        Tunes = Elements("Music", Tune).ToFrozenDictionary(t => t.Name);

        IEnumerable<T> Elements<T>(string kind, Func<XElement, T> read) => book.Elements(kind).Select(e => Read(e, read));
    }

    /// <summary>Reads one element of the file. A mistake in it is reported with its line.</summary>
    static T Read<T>(XElement element, Func<XElement, T> read)
    {
        try
        {
            return read(element);
        }
        catch (Exception e) when (e is FormatException or KeyNotFoundException)
        {
            // A name missing from a table and a missing or malformed attribute both end here.
            // Calls may be nested, as for a note within a sound: the inner XmlException isn't
            // caught again, so the innermost element's line is the one reported.
            var (line, column) = element is IXmlLineInfo place ? (place.LineNumber, place.LinePosition) : default;
            throw new XmlException($"<{element.Name}>: {e.Message}", e, line, column);
        }
    }

    /// <summary>
    /// The file gives "again" in milliseconds, the group keeps seconds: 250 becomes 0.25.
    /// </summary>
    static SoundGroup Group(XElement e) => new(
        Text(e, "name"), Number(e, "loudness"), (int)Number(e, "together", 1), Number(e, "again", 0) / 1000,
        (float)Number(e, "music", 0), (float)Number(e, "loops", 0));

    /// <summary>
    /// Only the element name "Noise" matters here. Hum also uses this for its drones, so attributes
    /// of both kinds stand on one element there.
    /// </summary>
    static Source Source(XElement e) => new(e.Name == "Noise")
    {
        Factor = Number(e, "factor", 1),
        Ratio = Number(e, "ratio", 1),
        Bend = Number(e, "bend", 0),
        Rise = Number(e, "rise", 0),
        Hold = Number(e, "hold", 0),
        Fall = Number(e, "fall", 100),
        Slide = Number(e, "slide", 100),
        Level = Number(e, "level", 0),
    };

    Sound Sound(XElement e)
    {
        var group = groups[Text(e, "group")];
        // The name of a note's element is the name of its timbre, so an unknown element fails as a
        // missing key.
        var notes = e.Elements().Select(n => Read(n, n =>
            new Note(timbres[n.Name.LocalName], Pitch.Parse(Text(n, "pitch")),
                Number(n, "at", 0), Number(n, "length"), Number(n, "level", 0))));
        // The attribute gives just the echo's last value; without it the sound has no echo at all.
        return new Sound(Text(e, "name"), group, [.. notes], e.Attribute("echo") is null ? null : new Echo(90, 0.35, Number(e, "echo")))
        {
            // The optional rules keep null apart from a number, since Sound gives null a meaning
            // of its own. An "again" of the sound's own is in milliseconds and replaces the
            // group's, which is already in seconds. "behind" is written in decibels but kept as a
            // factor.
            Order = (int?)e.Attribute("order"),
            Again = e.Attribute("again") is null ? group.Again : Number(e, "again") / 1000,
            Opposite = e.Attribute("opposite")?.Value,
            Ends = Words(e, "ends"),
            Behind = e.Attribute("behind") is null ? null : Decibels.ToFactor((float)Number(e, "behind")),
            Unless = Words(e, "unless"),
            Vary = (float)Number(e, "vary", 0),
            Soften = (float)Number(e, "soften", 0),
            Pan = (float)Number(e, "pan", 0),
        };
    }

    /// <summary>
    /// Here "pitch" is a plain number, not a note name for Pitch.Parse as in sounds and layers.
    /// </summary>
    Hum Hum(XElement e) => new Hum(Text(e, "name"), groups[Text(e, "group")],
        [.. e.Elements().Select(d => new Drone(Source(d), Number(d, "pitch"), Number(d, "pulse", 0), Number(d, "depth", 0)))]);

    Tune Tune(XElement e)
    {
        // Each layer is read through Read, so that a mistake is reported at the layer and not at
        // the whole piece.
        var layers = e.Elements().Select(l => Read(l, Layer)).ToArray();
        var piece = new Piece(Number(e, "step"), (int)Number(e, "stepsInBar"), (int)Number(e, "barsPerChord"),
            [.. Words(e, "chords").Select(c => chords[c])], layers);
        return new Tune(Text(e, "name"), groups[Text(e, "group")], piece, new Echo(Number(e, "echo"), 0.45, -9),
            (bool?)e.Attribute("resumes") ?? false);
    }

    Layer Layer(XElement e)
    {
        // Needs two numbers joined by a hyphen: "3-8" gives 3 and 8. A single bar must be written
        // with both, as "5-5".
        int[] bars = [.. Text(e, "bars").Split('-').Select(int.Parse)];
        return new(timbres[e.Name.LocalName], bars[0], bars[1], Number(e, "factor", 1), [.. Words(e, "gaps").Select(int.Parse)],
            [.. Words(e, "notes").Select(Pitch.Parse)], Number(e, "length"), Number(e, "level", 0), (int)Number(e, "start", 0));
    }

    /// <summary>
    /// Throws a FormatException because that is a type which Read turns into an error with a
    /// position.
    /// </summary>
    static string Text(XElement e, string name) => e.Attribute(name)?.Value ?? throw new FormatException($"lacks \"{name}\"");
    /// <summary>
    /// An absent attribute gives an empty array. Words must be parted by exactly one space, as a
    /// second one would yield an empty word.
    /// </summary>
    static string[] Words(XElement e, string name) => e.Attribute(name)?.Value.Split(' ') ?? [];
    static double Number(XElement e, string name) => Number(Text(e, name));
    /// <summary>
    /// The default stands in only for an absent attribute; one that is there but malformed still
    /// throws.
    /// </summary>
    static double Number(XElement e, string name, double otherwise) => e.Attribute(name) is { } given ? Number(given.Value) : otherwise;
    /// <summary>
    /// The invariant culture makes "0.5" mean the same on a system that writes decimals with a
    /// comma.
    /// </summary>
    static double Number(string text) => double.Parse(text, CultureInfo.InvariantCulture);
}
