/*
 * Drives the sign-in pages through keyboard, gamepad and touch, and checks where the focus goes,
 * what the fields hold and whether the menu is reached. The navigation helpers of the base class
 * bring a test to its page; Tap, Pad and Spell then send the input. The focus is the state that
 * the steps share: text is typed into whatever holds it, so a step relies on where the one before
 * left the focus. The page walk in the first test gathers its findings and judges them at the end.
 */
using App.Tests.Frame;
using Engine;
using Wheelhouse.Accounts;
using Wheelhouse.Frame;
using Wheelhouse.Services;
using Keys = Engine.Key;

namespace App.Tests.Accounts;

/// <summary>The sign-in pages in all languages, and for those who have no mouse.</summary>
public sealed class SignInReachTests : SignInPageTest
{
    [Fact]
    public void Every_page_can_be_read_and_reached()
    {
        // Collected over all pages and asserted once, so that one run names the faults of every
        // page walked. The same page is walked in several states, hence the Distinct before they
        // are printed.
        List<string> faults = [];
        ToLogin();
        Look("LoginRoot");
        Scene.Focus.Set(Field(Login + "MailInputField"));
        Pad(PadButton.A);
        Look("ScreenKeyboard");
        Pad(PadButton.B);
        Look("LoginRoot", "ForgetPasswordBtn");
        Look("LoginRoot", "EmailButton");
        Look("LoginRoot", "Email/Page1/TopBar/BackButton", "PhoneButton");
        Write("Phone/Page1/Mask/MoveRoot/PhoneInputField", Phone);
        Look("LoginRoot", "Phone/Page1/Mask/MoveRoot/SendVerificationCodeButton");
        Write("Phone/Page1/Mask/MoveRoot/VerificationCode", Service.Code);
        Look("LoginRoot", "Phone/Page1/Mask/MoveRoot/NextButton");
        // Back from the phone steps to the entrance, since the next click needs its
        // RegisterButton.
        Tap(Keys.Escape, Keys.Escape, Keys.Escape, Keys.Escape);

        // The country is set before the registration is opened, because the page depends on it: it
        // is walked once for CN and once for GB, where the mail field lies under "Other/Page1".
        ZylCountryCodeManager.defaultManager.ForceUpdateWithString("CN");
        Look("RegisterRoot", "RegisterButton");
        Tap(Keys.Escape);
        ZylCountryCodeManager.defaultManager.ForceUpdateWithString("GB");
        Look("RegisterRoot", "RegisterButton");
        Write("Other/Page1/Mask/MoveRoot/MailInputField", Email);
        // The empty text presses only Return in the mail field, which was filled before; the
        // password then goes into the field that follows.
        Enter("", Password);
        FillProfile();
        Look("RegisterRoot");
        Look("AvatarsGroup", Profile + "Avatar");
        Tap(Keys.Escape);
        Look("SexToggleGroup", "SexCell");
        Look("Step3", "Confidential", "ReadButton");
        Tap(Keys.Escape);
        Look("RegisterRoot", Profile + "OkButton");
        Assert.True(faults.Count == 0, string.Join("\n", faults.Distinct()));
        Assert.DoesNotContain(Log, line => line.Contains("Key["));

        void Look(string page, params string[] way)
        {
            // The clicks come first, since the last of them may be what opens the page. Without a
            // way the page is walked as it stands.
            Choose(way);
            faults.AddRange(PageWalk.Faults(Headless, Headless.Find(page)));
        }
    }

    [Fact]
    public void Tab_follows_the_page_from_top_to_bottom()
    {
        ToLogin();
        // The mail field has the focus on arrival, so the seventh Tab closes the circle.
        // ShowPasswordButton is not among the stops.
        Assert.Equal("PasswordInputField CodeImageInputField CodeImage LoginButton ForgetPasswordBtn BackButton MailInputField", Tabs(7));
        Tap(Keys.Escape);
        ToProfile();
        Assert.Equal("NameInputField SexCell SubscribeToggle ReadButton OkButton BackButton Avatar", Tabs(7));

        // The selection has a side effect: string.Join runs through it once and in order, and each
        // step presses Tab before it reads the focus.
        string Tabs(int count) => string.Join(' ', Enumerable.Range(0, count).Select(_ =>
        {
            Tap(Keys.Tab);
            return Focused;
        }));
    }

    [Fact]
    public void Tab_goes_from_field_to_field_and_only_arrows_reach_the_eye()
    {
        ToLogin();
        foreach (string text in (string[])[Email, Password])
        {
            Headless.Type(text);
            Tap(Keys.Tab);
        }
        Assert.Equal("CodeImageInputField", Focused);
        // Both keys go into one call to be held together; the local Tap would press them one after
        // the other.
        Headless.Tap(Keys.LeftShift, Keys.Tab);
        // End puts the caret behind the last letter, so Left and Right merely move it inside the
        // text and the focus stays. The next Right finds no letter to pass and goes on to the eye.
        Tap(Keys.End, Keys.Left, Keys.Right);
        Assert.Equal("PasswordInputField", Focused);
        Tap(Keys.Right);
        Assert.Equal("ShowPasswordButton", Focused);
        Tap(Keys.Tab);
        Enter(Service.Captcha);
        Assert.True(InMenu);
    }

    [Fact]
    public void A_gamepad_alone_reads_the_policy_and_signs_in()
    {
        // Launch instead of ToEntrance leaves the policy open, for the gamepad to answer. The
        // accounts are made directly through the service calls, without touching the pages.
        Launch();
        MakeAccounts();
        var policy = Headless.Find("ViewPrivacyPolicy/Card/Info2/Scroll View").Get<ScrollRect>()!;
        Pad(PadButton.Up, PadButton.Down);
        Assert.True(policy.Offset.Y > 0);
        // Down scrolls while the text has the focus. The limit of 20 ends the loop if the focus
        // never leaves it.
        for (int i = 0; i < 20 && Focused == "Info2"; i++) Pad(PadButton.Down);
        Pad(PadButton.Right);

        // The same way that ToEntrance and ToLogin click: accept the policy, cancel the prompt,
        // open the login.
        Pad(PadButton.A, PadButton.B, PadButton.A);
        Spell(Email);
        // Done has led on from the mail field to the password. That is still empty, so a single
        // Right reaches the eye.
        Pad(PadButton.Right);
        Assert.Equal("ShowPasswordButton", Focused);
        Pad(PadButton.Left);
        Spell(Password);
        Spell(Service.Captcha);
        Assert.True(InMenu);
    }

    [Fact]
    public void A_finger_gets_keys_on_the_screen_and_whoever_types_on_real_ones_needs_them_no_more()
    {
        ToLogin();
        const string field = Login + "MailInputField";
        TapField();
        Headless.Click("ScreenKeyboard/Card/Panel/Space");
        Headless.Type("a");
        Headless.Type("b");
        // The blank comes from the key on the screen, "ab" from real typing, which also puts the
        // screen keys away.
        Assert.Equal((" ab", false), (Field(field).Value, Headless.Shows("ScreenKeyboard")));
        TapField();
        Headless.Tap(Keys.Backspace);
        Assert.Equal((" a", false), (Field(field).Value, Headless.Shows("ScreenKeyboard")));
        TapField();
        // A real space bar gives a key press and a character. Together they must add one blank,
        // not two: " a" becomes " a ".
        Headless.Tap(Keys.Space);
        Headless.Type(" ");
        Assert.Equal((" a ", "MailInputField"), (Field(field).Value, Focused));
        TapField();
        Headless.Click("ScreenKeyboard/Card/Panel/Space");
        Headless.Tap(Keys.Return);
        Assert.Equal((" a  ", "PasswordInputField"), (Field(field).Value, Focused));
        TapField();
        Scene.Input.Compose("녕");
        Headless.Run(2);
        // Text that is still being composed is looked for in the label that shows it, not in the
        // value of the field.
        Assert.Equal((" a  녕", false), (Headless.Text(field + "/Area/Text"), Headless.Shows("ScreenKeyboard")));

        void TapField()
        {
            Headless.Press(field);
            Headless.Release();
            Headless.Seconds(0.5f);
        }
    }

    [Fact]
    public void A_row_of_code_fields_leads_on_by_itself()
    {
        ToEntrance();
        string fields = string.Concat(Enumerable.Range(0, 6)
            .Select(i => $"""<Use template="Field" name="F{i}" x="{i * 200}" w="190" />"""));
        Scene.Templates.Load($"<VerificationCodeInputFields>{fields}</VerificationCodeInputFields>", "Row.xml");
        var row = Scene.Open("Row", UIViewRoot.Instance!.Node).Get<VerificationCodeInputFields>()!;
        // Positions 6 and -1 lie outside the six fields and must leave the focus at 3. The digits
        // 4, 5 and 6 then fill F3 to F5, and the focus stays on the last field.
        foreach (int index in (int[])[3, 6, -1]) row.SetFocusAt(index);
        foreach (char digit in "456") Headless.Type($"{digit}");
        Assert.Equal(("456", "F5"), (row.VerificationCodeString, Focused));
        row.ClearAll();
        Assert.Equal("", row.VerificationCodeString);
    }

    void Tap(params Keys[] keys)
    {
        foreach (var key in keys) Headless.Tap(key);
    }

    /// <summary>
    /// Connects a gamepad on first use. Each button goes down and up with ten frames after either,
    /// so that the program has answered before the next one.
    /// </summary>
    void Pad(params PadButton[] buttons)
    {
        if (Scene.Input.Gamepads.Count == 0) Scene.Input.GamepadFound(0, "Gamepad");
        foreach (var button in buttons)
        {
            foreach (bool down in (bool[])[true, false])
            {
                Scene.Input.Gamepad(0, button, down);
                Headless.Run(10);
            }
        }
    }

    /// <summary>Writes into the field in focus with the keys on the screen, and a wrong letter that is taken back.</summary>
    void Spell(string text)
    {
        // The first A opens the keyboard, the second presses the key that has the focus there;
        // Backspace removes that letter again.
        Pad(PadButton.A, PadButton.A);
        var keyboard = Headless.Find("ScreenKeyboard");
        Press(keyboard["Card/Panel/Backspace"]);
        foreach (char letter in text)
        {
            // A letter that no key shows needs Shift, after which the labels are searched again.
            // Since this is checked for each letter, it does not matter whether Shift stays down.
            if (KeyOf(letter) is null) Press(keyboard["Card/Panel/Shift"]);
            Press(KeyOf(letter)!);
        }
        Press(keyboard["Card/Panel/Done"]);

        Node? KeyOf(char letter) => keyboard["Card/Keys"].GetAll<Text>().FirstOrDefault(label => label.Value == $"{letter}")?.Node.Parent;

        // That arrows reach every key is seen in the walk.
        void Press(Node key)
        {
            Scene.Focus.Set(key.Get<Button>());
            Pad(PadButton.A);
        }
    }
}
