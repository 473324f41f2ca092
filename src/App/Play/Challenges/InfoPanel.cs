using System.Numerics;
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Play;

/// <summary>The page of game cards that slides up over the live picture.</summary>
public sealed class InfoPanel : Component
{
    const float SlideSeconds = 0.15f, LingerSeconds = 0.5f;

    [At(".")] readonly CanvasGroup group = null!;
    [At("Cards/GameInfoRace")] readonly GameInfo race = null!;
    BaseData raceData = null!;
    int raceDataCheckPoint;
    Vector2 below;

    public bool IsLeaving => !group.BlocksPointers;

    public void SlideIn(float height)
    {
        Node.Pos = below = new(0, -height);
        Scene.Tweens.Move(Node, default, SlideSeconds).With(Eases.SineIn);
    }

    public void SlideOut()
    {
        group.BlocksPointers = false;
        Scene.Tweens.Stop(Node);
        Scene.Tweens.Move(Node, below, SlideSeconds).With(Eases.SineOut).Then(() => Node.Active = false);
        Node.Destroy(after: LingerSeconds);
    }

    /// <summary>Starts a game by its short name, "Shoot" or "Race", with the settings that its card shows.</summary>
    public void OnClickStartButton(string mode)
    {
        OnSetJudgeInfo(mode);
        if (mode == "Race") GameInfo.Store(raceData, "CheckPoint", raceDataCheckPoint);
        Node.Get<GameInfo>($"Cards/GameInfo{mode}").OnClickStart();
    }

    protected override void OnCreate() => raceData = GameInfo.CreateData("Challenger").CreatChildData(nameof(JudgeRace), nameof(JudgeRace));

    void OnSetJudgeInfo(string mode)
    {
        if (mode == "Race") raceDataCheckPoint = race.MarkerNumber;
    }
}
