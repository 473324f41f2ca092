/*
 * Turns a Clip element into an Animator.Clip. Read gathers tracks from the element's own
 * attributes, starting at 0, then from those of its children, which may start later and have their
 * own ease. Targets aren't looked up here.
 */
namespace Engine;

/// <summary>
/// Reads a clip of an animator: <c>&lt;Clip name="Start" seconds="0.3" ease="SineOut" Face.scale="0.6 > 1"/&gt;</c>.
/// Parts inside move other values at other times of the clip.
/// </summary>
static class ClipReader
{
    public static Animator.Clip Read(Element element)
    {
        string name = element["name"] ?? throw new TemplateException(element.Place, "a Clip needs a name");
        float seconds = element.Number("seconds", 0);
        // Tracks is lazy, so a wrong ease throws only once it is enumerated, as here.
        var tracks = Tracks(element, 0, seconds).ToList();
        foreach (var part in element.Children)
        {
            float after = part.Number("after", 0);
            // Without seconds a part lasts until the clip ends: 0.3 with after 0.1 leaves 0.2.
            tracks.AddRange(Tracks(part, after, part.Number("seconds", seconds - after)));
        }
        return new(name, seconds, (int)element.Number("loops", 1), element["back"] == "true", tracks);
    }

    static IEnumerable<Animator.Track> Tracks(Element element, float after, float seconds)
    {
        var ease = EaseOf(element);
        foreach (var setting in element.Settings)
        {
            // Any name missing from this list becomes a track, so new options belong here too.
            if (setting.Name is "name" or "seconds" or "after" or "ease" or "loops" or "back") continue;
            // "0.6 > 1" gives both ends; a lone "1" serves as both, with the flag false.
            var ends = setting.Text.Split('>', 2, StringSplitOptions.TrimEntries);
            yield return new(setting with { Text = ends[0] }, setting with { Text = ends[^1] }, ends.Length == 2, after, seconds, ease);
        }
    }

    static Ease EaseOf(Element element) => element["ease"] switch
    {
        null => Eases.Out,
        nameof(Eases.Linear) => Eases.Linear,
        nameof(Eases.SineIn) => Eases.SineIn,
        nameof(Eases.SineOut) => Eases.SineOut,
        nameof(Eases.SineInOut) => Eases.SineInOut,
        nameof(Eases.Early) => Eases.Early,
        var other => throw new TemplateException(element.Place, $"there is no ease \"{other}\""),
    };
}
