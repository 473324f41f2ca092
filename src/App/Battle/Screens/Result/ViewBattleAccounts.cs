using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Battle;

/// <summary>The result of the last match, over the room. It shows once; without a result it hides.</summary>
public abstract class ViewBattleAccounts : Component
{
    [At("Close")] readonly Button close = null!;

    /// <summary>Fills the page from <see cref="JudgeData"/>.</summary>
    protected abstract void ShowAccounts();

    protected override void OnCreate() => Node.Active = JudgeData.Exists;

    protected override void OnStart()
    {
        ShowAccounts();
        EventMachine.SendEvent(BattleEventID.EventID_UI2ClearJudgeData);
        Scene.Focus.Set(close);
    }

    void OnClose()
    {
        Node.Active = false;
        PageFade.Leave(Node.Parent!);
    }
}
