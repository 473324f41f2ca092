using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Battle;

/// <summary>The host calls once a second, so that guests notice its silence sooner than their connection does.</summary>
public sealed class NetHeartbetTest : NetObject
{
    internal const string TemplateName = "Heartbeat";

    const int GraceSeconds = 4;

    readonly Action RpcReceivedHeartbet;
    int _Clock = GraceSeconds;

    public NetHeartbetTest() => RpcReceivedHeartbet = HostCall(() => _Clock = GraceSeconds);

    protected internal override bool OutlastsScenes => true;

    /// <summary>Creates the heartbeat on every machine of a room. Called on the host.</summary>
    internal static void CreateNetHeartbet(NetRoom room) => room.Spawn<NetHeartbetTest>(TemplateName);

    protected internal override void Spawned() => Run(IsOnHost ? SendHeartbetInfo() : ReceivedHeartbet());

    IEnumerator<Wait> SendHeartbetInfo()
    {
        while (true)
        {
            RpcReceivedHeartbet();
            yield return Wait.Seconds(1);
        }
    }

    IEnumerator<Wait> ReceivedHeartbet()
    {
        while (_Clock-- > 0) yield return Wait.Seconds(1);
        EventMachine.SendEvent(BattleEventID.EventID_Disconnect);
    }
}
