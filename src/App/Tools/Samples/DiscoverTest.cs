using Engine;
using Wheelhouse.Battle;
using Wheelhouse.Frame;

namespace Wheelhouse.Tools.Samples;

/// <summary>Tries out the lobby: the space key acts as if a room had been heard on the network.</summary>
public sealed class DiscoverTest : Component
{
    protected override void OnUpdate(float seconds)
    {
        if (Scene.Input.WentDown(Key.Space)) EventMachine.SendEvent(BattleEventID.EventID_UpdateRoomInfo, "192.0.2.1@@@IAMTEST@@@");
    }
}
