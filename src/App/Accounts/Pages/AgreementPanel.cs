using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;

namespace Wheelhouse.Accounts;

/// <summary>What a new user agrees to: the program's own text, and links to the pages of whoever runs the services.</summary>
public sealed class AgreementPanel : Component
{
    [At("Card/Panel/UsageLabel")] readonly Node terms = null!;
    [At("Card/Panel/PrivacyLabel")] readonly Node privacy = null!;
    [At("Card/Panel/BackButton")] readonly Button back = null!;

    protected override void OnEnable()
    {
        terms.Active = Exists(ZylServerURL.UserCenterTermOfUse);
        privacy.Active = Exists(ZylServerURL.UserCenterPrivacyPolicy);
        Scene.Focus.Set(back);
    }

    static Uri Address(ZylServerURL page) => new(ZylServerURLManager.GetURLStringWithLanguage(page, Languages.CurrentLanguageType)
        ?? ZylServerURLManager.GetURLStringWithLanguage(page, ZylLanguageType.en)!);

    /// <summary>Without a configured host a link would lead nowhere.</summary>
    static bool Exists(ZylServerURL page) => !Address(page).Host.EndsWith(".invalid", StringComparison.Ordinal);

    void OnRegisterStep3BackButtonClick() => Node.Active = false;
    void OnRegisterStep3UsagelabelClick() => Scene.Platform.Window?.OpenAddress(Address(ZylServerURL.UserCenterTermOfUse));
    void OnRegisterStep3PrivarcyLabelClick() => Scene.Platform.Window?.OpenAddress(Address(ZylServerURL.UserCenterPrivacyPolicy));
}
