using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Tools;

/// <summary>Shows how many pictures a second are really drawn, and whatever else is added to it.</summary>
public sealed class ViewDebugInfo : SceneSingleton<ViewDebugInfo>
{
    public delegate string InfoDelegate();

    [At("Text")] readonly Text mText = null!;
    readonly List<InfoDelegate> mInfoDelegates = [];
    long? mDrawnAt;
    double mRate;

    /// <summary>The text of the last frame: heading, frame rate and what was added, with tabs between them.</summary>
    public string mInfoStr { get; private set; } = "";

    public void AddInfo(InfoDelegate info) => mInfoDelegates.Add(info);

    public void RemoveInfo(InfoDelegate info) => mInfoDelegates.Remove(info);

    protected override void OnDraw(IGraphics graphics)
    {
        var clock = Scene.Platform.Clock;
        if (mDrawnAt is { } before && clock.GetElapsedTime(before).TotalSeconds is > 0 and var seconds) mRate = 1 / seconds;
        mDrawnAt = clock.GetTimestamp();
    }

    protected override void OnUpdate(float seconds)
    {
        mInfoStr = string.Join('\t',
        [
            "---------------------------INFO-----------------------",
            FormattableString.Invariant($"<color=#FF0000>FPS : {mRate:F2}</color>"),
            .. mInfoDelegates.Select(static info => info()),
        ]);
        mText.Value = mInfoStr.Replace('\t', '\n');   // the panel is one column wide, so a tab stop is the next line
    }
}
