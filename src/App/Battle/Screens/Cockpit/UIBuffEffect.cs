using Engine;
using Wheelhouse.Frame;
using Wheelhouse.Play;

namespace Wheelhouse.Battle;

/// <summary>Holds an effect over the picture for each buff that acts on the own robot. A buff without a template shows nothing.</summary>
public sealed class UIBuffEffect : Component
{
    /// <summary>True on the single player's page, where every report is about the own robot; false in a battle.</summary>
    public bool SingleOrBattle { get; set; }

    int CurrentPlayerID => SingleOrBattle ? 0 : BattleData.LocalID;

    protected override void OnCreate()
    {
        if (SingleOrBattle) this.Bus(SPEventID.Event_RobotBuff, (int buff, bool added) => OnRobotBuff(buff, added, CurrentPlayerID));
        else this.Bus(BattleEventID.EventID_RobotBuff, OnRobotBuff);
    }

    void OnRobotBuff(int buff, bool added, int player)
    {
        if (player != CurrentPlayerID) return;
        string name = $"buff_{buff}_Effect";
        if (!added) Node.Find(name)?.DestroyNow();
        else if (Scene.Templates.Has(name)) Scene.Open(name, Node).Name = name;
    }

    protected override void OnEnable()
    {
        while (Node.Children.Count > 0) Node.Children[0].DestroyNow();
    }
}
