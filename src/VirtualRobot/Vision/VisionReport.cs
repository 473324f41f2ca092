using System.Globalization;
using System.Text;
using Wheelhouse.Bridge;

namespace Wheelhouse.Virtual;

/// <summary>Writes the JSON of a <see cref="ZylVisionRunningStatusParamValue"/>; the serializer allocates too much.</summary>
sealed class VisionReport
{
    public const string Empty = """{"Status":0,"ExceptionCode":0,"Rects":[]}""";

    readonly StringBuilder rects = new();

    public void Add(PictureBox box, int info)
    {
        if (rects.Length > 0) rects.Append(',');
        rects.Append(CultureInfo.InvariantCulture,
            $$"""{"X":{{box.Center.X:F4}},"Y":{{box.Center.Y:F4}},"Width":{{box.Size.X:F4}},"Height":{{box.Size.Y:F4}},"Info":{{info}}}""");
    }

    /// <summary>The report of the boxes that were added since the last one.</summary>
    public string Finish(ZylVisionRunningStatus status = ZylVisionRunningStatus.Running, int exception = 0)
    {
        string json = $$"""{"Status":{{(int)status}},"ExceptionCode":{{exception}},"Rects":[{{rects}}]}""";
        rects.Clear();
        return json;
    }
}
