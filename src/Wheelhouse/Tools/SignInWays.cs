/*
 * Brings a started program to a given sign-in page by clicks, typing and waits. The ways build on
 * one another: ToMenu comes first, ToEntrance signs out from there, FillIn goes on through one of
 * the entrance's buttons, and the deeper pages start from ToLogin or ToProfile. Each therefore
 * expects a program just started, not one already led elsewhere. The steps wait fixed times
 * instead of looking for the next page, so a shorter wait can make a later click miss its target.
 */
using Engine;
using Wheelhouse.Accounts;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;

namespace Wheelhouse.Tools;

/// <summary>The ways through and into the sign-in pages, gone as a user would.</summary>
static class SignInWays
{
    /// <summary>From the start. A newcomer answers the two questions and goes on without an account.</summary>
    public static void ToMenu(Headless use)
    {
        use.Seconds(3);
        // Without the login view there is nothing to answer, and only the waits remain. The two
        // questions are answered only if they are there, and before the button that they would
        // otherwise cover.
        if (UIViewRoot.Find<ViewLoginAndRegister>() is { } view)
        {
            if (view.Node.Find("ViewPrivacyPolicy") is not null) Choose(use, "ViewPrivacyPolicy/Card/Panel/OKButton");
            if (UIViewRoot.ViewIsExist(ModuleType.MT_InfoShow)) Choose(use, "InfoShowNode/Card/Panel/CancelButton");
            Choose(use, "WithoutAccountButton");
        }
        use.Seconds(2);
    }

    public static void ToConsent(Headless use)
    {
        ToMenu(use);
        // ToMenu may just have given consent; the key has to go before signing out, so that the
        // sign-in page finds no consent when it comes back.
        ZylPlayerPrefs.DeleteKey(ViewPrivacyPolicy.Accepted);
        SignOut(use);
    }

    public static void ToEntrance(Headless use)
    {
        ToMenu(use);
        SignOut(use);
    }

    public static void ToLogin(Headless use) => FillIn(use, "Entrance/LoginButton");

    public static void ToScreenKeyboard(Headless use)
    {
        ToLogin(use);
        use.Scene.Input.GamepadFound(0, "Gamepad");
        // The button goes down and is not released here, so it is still held when the caller takes
        // over.
        use.Scene.Input.Gamepad(0, PadButton.A, true);
        use.Seconds(0.5f);
    }

    public static void ToPasswordReset(Headless use)
    {
        ToLogin(use);
        Choose(use, "ForgetPasswordBtn");
    }

    public static void ToProfile(Headless use)
    {
        FillIn(use, "Entrance/RegisterButton");
        Choose(use, "CellList/Avatar");
        Choose(use, "Avatar1");
        Choose(use, "AvatarsGroup/Panel/OkButton");
        // No field is clicked first: the name goes wherever the focus is once the avatar has been
        // confirmed.
        use.Type("Milena");
        Choose(use, "SexCell");
        Choose(use, "Female");
        Choose(use, "SubscribeToggle");
    }

    public static void ToPicturePicker(Headless use)
    {
        ToProfile(use);
        Choose(use, "CellList/Avatar");
    }

    static void SignOut(Headless use)
    {
        AppServiceAccountManager.logout();
        EventMachine.SendEvent(CommonEventID.Event_Logic_Logout);
        use.Seconds(3.5f);
    }

    /// <summary>Address and password, behind one of the entrance's buttons.</summary>
    static void FillIn(Headless use, string way)
    {
        ToEntrance(use);
        // Must precede the click that opens the form, because the country decides which kind of
        // form that is.
        ZylCountryCodeManager.defaultManager.ForceUpdateWithString("DE");   // in China one registers by phone
        Choose(use, way);
        foreach (string text in (string[])["milena@example.org", "Lighthouse7"])
        {
            use.Type(text);
            // Nothing clicks a field in this loop, so the first Return has to lead from the
            // address to the password, and the second ends the form.
            use.Tap(Key.Return);
        }
        use.Seconds(1);
    }

    static void Choose(Headless use, string path)
    {
        use.Click(path);
        // Gives the page half a second to react, so that the next path in a chain of choices can
        // be found.
        use.Seconds(0.5f);
    }
}
