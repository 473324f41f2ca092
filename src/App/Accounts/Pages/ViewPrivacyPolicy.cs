using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Accounts;

/// <summary>Tells at the first start what the program does with its user's data, and stays until that is accepted.</summary>
public sealed class ViewPrivacyPolicy : Component
{
    /// <summary>The preference that is there once it was.</summary>
    public const string Accepted = "PrivacyPolicy";

    void OnOKButton()
    {
        ZylPlayerPrefs.SetInt(Accepted, 1);
        Node.Destroy();
        EventMachine.SendEvent(CommonEventID.Event_PrivicayRequest);
    }

    void OnCancelButton() => Prompts.Tell("agreement_notification_disagree_text");
}
