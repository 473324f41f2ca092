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

    public bool IsLeaving => !group.BlocksPointers;

    public void SlideOut()
    {
        group.BlocksPointers = false;
        Scene.Tweens.Stop(Node);
        Scene.Tweens.Move(Node, new(0, -Node.Height), SlideSeconds).With(Eases.SineOut).Then(() => Node.Active = false);
        Node.Destroy(after: LingerSeconds);
    }

    /// <summary>Starts a game by its short name, "Shoot" or "Race", with the settings that its card shows.</summary>
    public void OnClickStartButton(string mode)
    {
        if (mode == "Race") GameInfo.Store(raceData, "CheckPoint", race.MarkerNumber);
        Node.Get<GameInfo>($"Cards/GameInfo{mode}").OnClickStart();
    }

    protected override void OnCreate()
    {
        raceData = GameInfo.CreateData("Challenger").CreatChildData(nameof(JudgeRace), nameof(JudgeRace));
        Node.Pos = new(0, -Node.Height);
        Scene.Tweens.Move(Node, default, SlideSeconds).With(Eases.SineIn);
    }
}
