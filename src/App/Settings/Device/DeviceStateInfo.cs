using Engine;

namespace Wheelhouse.Settings;

/// <summary>Types a status into the text beside it, letter by letter, in a colour for how grave it is.</summary>
public sealed class DeviceStateInfo : Component
{
    const float LettersPerSecond = 70;

    [At(".")] readonly Text text = null!;
    FrameTask? typing;

    public Color NormalColor { get; set; }
    public Color WarningColor { get; set; }
    public Color ErrorColor { get; set; }

    public void ShowInfo(string info, float delay)
    {
        if (!Running) return;
        text.Color = info.Contains("Warning") ? WarningColor : info.Contains("Error") ? ErrorColor : NormalColor;
        typing?.Stop();
        typing = Run(Checklist(info, delay));
    }

    protected override void OnCreate() => text.Value = "";

    IEnumerator<Wait> Checklist(string info, float delay)
    {
        yield return Wait.Seconds(delay);
        for (float letters = 0; text.Value != info; letters += LettersPerSecond * Scene.FrameSeconds)
        {
            text.Value = info[..Math.Min(info.Length, (int)letters)];
            yield return Wait.Seconds(0.025f);
        }
    }
}
