/*
 * Builds the pages seen before and during sign-in, each reached by extending the path of another.
 * ToEntrance signs out from the menu; FillIn goes on from there to a form and types the address
 * and password; ToLogin and ToProfile build on FillIn, and the reset, keyboard and picture pages
 * on those two. Each path therefore begins at the menu again, whatever ran before it.
 */
using Engine;
using Wheelhouse.Accounts;
using Wheelhouse.Frame;
using Wheelhouse.Services;

namespace Wheelhouse.Workbench;

/// <summary>The pages for somebody who is not signed in, reached as a user would.</summary>
sealed class SignInPages : IPageList
{
    const string Email = "milena@example.org", Password = "Lighthouse7";

    public IEnumerable<Page> Pages =>
    [
        new("Consent", ToConsent),
        new("Entrance", ToEntrance),
        new("Login", ToLogin) { InShortBench = true },
        new("LoginRefused", use =>
        {
            ToLogin(use);
            use.Choose("CellList/LoginButton");
        }),
        new("ScreenKeyboard", ToScreenKeyboard),
        new("PasswordReset", ToPasswordReset),
        new("PasswordResetMail", use =>
        {
            use.ToMenu();
            // Creates the account before ToPasswordReset, which passes through the menu and signs
            // out on its way to the form.
            AppServiceAccountManager.registWithEmail(Email, Password, null, subscription: false, null, null);
            ToPasswordReset(use);
            use.Choose("EmailButton", "Email/Page1/Mask/MoveRoot/OkButton");
        }),
        new("RegistrationRefused", use =>
        {
            FillIn(use, "Entrance/RegisterButton");
            use.Choose("CellList/OkButton");
        }),
        new("Registration", ToProfile),
        new("PicturePicker", ToPicturePicker),
    ];

    static void ToConsent(Headless use)
    {
        use.ToMenu();
        // The stored acceptance is removed before signing out. This is the only step that sets
        // this path apart from ToEntrance.
        ZylPlayerPrefs.DeleteKey(ViewPrivacyPolicy.Accepted);
        SignOut(use);
    }

    static void ToEntrance(Headless use)
    {
        use.ToMenu();
        SignOut(use);
    }

    static void ToLogin(Headless use) => FillIn(use, "Entrance/LoginButton");

    static void ToScreenKeyboard(Headless use)
    {
        ToLogin(use);
        use.Scene.Input.GamepadFound(0, "Gamepad");
        // The pad must be announced before its button counts. The button is pressed and not
        // released here.
        use.Scene.Input.Gamepad(0, PadButton.A, true);
        use.Seconds(0.5f);
    }

    static void ToPasswordReset(Headless use)
    {
        ToLogin(use);
        use.Choose("ForgetPasswordBtn");
    }

    static void ToProfile(Headless use)
    {
        FillIn(use, "Entrance/RegisterButton");
        use.Choose("CellList/Avatar");
        use.Choose("Avatar1");
        use.Choose("AvatarsGroup/Panel/OkButton");
        use.Type("Milena");
        use.Choose("SexCell");
        use.Choose("Female");
        use.Choose("SubscribeToggle");
    }

    static void ToPicturePicker(Headless use)
    {
        ToProfile(use);
        // The profile already has an avatar by now, so this opens the choice a second time.
        use.Choose("CellList/Avatar");
    }

    static void SignOut(Headless use)
    {
        AppServiceAccountManager.logout();
        // The logout call is followed by the event that tells listeners of it, and 3.5 seconds let
        // the entrance appear.
        EventMachine.SendEvent(CommonEventID.Event_Logic_Logout);
        use.Seconds(3.5f);
    }

    /// <summary>Types address and password into the form behind one of the entrance's buttons.</summary>
    static void FillIn(Headless use, string button)
    {
        ToEntrance(use);
        // Must come before the button is chosen, since the form that opens depends on the country.
        ZylCountryCodeManager.defaultManager.ForceUpdateWithString("DE");   // in China one registers by phone
        use.Choose(button);
        foreach (string text in (string[])[Email, Password])
        {
            use.Type(text);
            // Return ends each field: after the address it leads on to the password, which the
            // next round types.
            use.Tap(Key.Return);
        }
        use.Seconds(1);
    }
}
