using Engine;
using Wheelhouse.Frame;
using Wheelhouse.Services;

namespace Wheelhouse.Accounts;

/// <summary>What a new user agrees to: the program's own text, and links to the pages of whoever runs the services.</summary>
public sealed class AgreementPanel : Component
{
    [At("Card/Panel/UsageLabel")] readonly Node terms = null!;
    [At("Card/Panel/PrivacyLabel")] readonly Node privacy = null!;
    [At("Card/Panel/BackButton")] readonly Button back = null!;

    protected override void OnEnable()
    {
        terms.Active = ZylServerURLManager.GetPage(ZylServerURL.UserCenterTermOfUse) is not null;
        privacy.Active = ZylServerURLManager.GetPage(ZylServerURL.UserCenterPrivacyPolicy) is not null;
        Scene.Focus.Set(back);
    }

    void OnRegisterStep3BackButtonClick() => Node.Active = false;
    void OnRegisterStep3UsagelabelClick() => Open(ZylServerURL.UserCenterTermOfUse);
    void OnRegisterStep3PrivarcyLabelClick() => Open(ZylServerURL.UserCenterPrivacyPolicy);

    static void Open(ZylServerURL page) => Links.Open(ZylServerURLManager.GetPage(page)!);
}
