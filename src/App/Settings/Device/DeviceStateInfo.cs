using Engine;

namespace Wheelhouse.Settings;

/// <summary>Types a status into the text beside it, letter by letter, in a colour for how grave it is.</summary>
public sealed class DeviceStateInfo : Component
{
    const float LettersPerSecond = 70;

    [At(".")] readonly Text mText = null!;
    FrameTask? mTyping;
    string mInfo = "";

    /// <summary>The text colours of a plain status, a warning and an error.</summary>
    public Color mColor1 { get; set; }
    public Color mColor2 { get; set; }
    public Color mColor3 { get; set; }

    public void ShowInfo(string info, float delay)
    {
        if (!Running) return;
        mText.Color = info.Contains("Warning") ? mColor2
            : info.Contains("Error") ? mColor3
            : mColor1;
        mInfo = info;
        mTyping?.Stop();
        mTyping = Run(Checklist(delay));
    }

    protected override void OnCreate() => mText.Value = "";

    IEnumerator<Wait> Checklist(float delay)
    {
        yield return Wait.Seconds(delay);
        for (float letters = 0; mText.Value != mInfo; letters += LettersPerSecond * Scene.FrameSeconds)
        {
            mText.Value = mInfo[..Math.Min(mInfo.Length, (int)letters)];
            yield return Wait.Seconds(0.025f);
        }
    }
}
