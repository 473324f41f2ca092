/*
 * Shows the release with a hint that fits the network, and goes to Downloading on a click. A
 * change to the local network starts a new check instead, which can choose the download without a
 * click; other changes only renew the hint.
 */
using Wheelhouse.Frame;
using static Wheelhouse.Frame.FUEventID;

namespace Wheelhouse.Maintenance;

/// <summary>There is a newer release, whose download waits for the user's click.</summary>
sealed class StateHaveNewCfgDown(SystemFirmwareUpgrade root) : FirmwareState(root)
{
    protected override void OnEnter()
    {
        On(Event_NetChange, OnNetChange);
        On(Event_UIClickDown, OnClickDown);
        mRoot.AnnounceState();
        mRoot.UpdateWaitDownInfo();
        SendHint();
    }

    void SendHint() => EventMachine.SendEvent(Event_UIUpdateWaitDownTips,
        Languages.GetTextByKey(HasNetwork ? "firmware_upgrade_waitdown_4g_tips" : "firmware_upgrade_waitdown_nonetwork_tips"));

    void OnNetChange()
    {
        if (mRoot.mNetworkState == Reachability.Local) CheckAgain();
        else SendHint();
    }

    void OnClickDown()
    {
        if (!HasNetwork)
        {
            // The state stays as it is, so the user has to click again once there is a network.
            Prompts.Tell("firmware_upgrade_network_noconnect", button: "common_return_btn",
                until: () => HasNetwork || mRoot.State != FirmwareUpgradeState.HaveNewCfgDown);
            return;
        }
        mRoot.ChangeState(FirmwareUpgradeState.Downloading);
        mRoot.IsUserClickDownload = true;
    }
}
