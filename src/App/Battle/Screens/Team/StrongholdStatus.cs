/*
 * Shows a disc for each stronghold in play and redraws its ring from the referee's results,
 * whichever player caused them. A result that completes a hold is also announced on the public
 * screen.
 */
using Engine;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleTeamEventID;

namespace Wheelhouse.Battle;

/// <summary>The strongholds that are played for, each with a ring that says which team has how much of it.</summary>
public sealed class StrongholdStatus : Component
{
    protected override void OnCreate()
    {
        this.Bus(EventID_InitStrongholdStatus, (object?[] enabled) =>
        {
            // Flags belong to markers by position, and the shorter list ends the pairing. Only an
            // int 0 hides a disc; null would show it.
            foreach (var (marker, flag) in Strongholds.Markers.Zip(enabled)) Disc(marker).Active = flag is not 0;
        });
        this.Bus(EventID_HoldStrongholdResult, OnHoldResult);
    }

    Node Disc(int marker) => Node[$"Stronghold{Strongholds.Letter(marker)}"];

    void OnHoldResult(object?[] args)
    {
        // The 1 in the pattern lets through successful results alone, and the marker is checked
        // before its disc is looked up.
        if (args is not [_, int team, string name, int marker, float progress, 1] || !Strongholds.IsMarker(marker)) return;
        var ring = Disc(marker).Get<Arc>("Ring");
        // The fill drops the sign of the progress, so the leader's colour has to say whose share
        // it is.
        ring.Value = Math.Abs(progress) / Strongholds.Full;
        ring.Color = Teams.ColorOf(Teams.Leader(progress));
        if (!Strongholds.IsHeldBy(team, progress)) return;
        EventMachine.SendEvent(BattleEventID.EventID_PublicScreenInfo, BattlePublicScreenInfoType.StrongHoldTake, name, Teams.ColorOf(team),
            $"{Languages.GetTextByKey("battle_stronghold")}\u00a0{Strongholds.Letter(marker)}", Teams.ColorOf(Teams.Opponent(team)));
    }
}
