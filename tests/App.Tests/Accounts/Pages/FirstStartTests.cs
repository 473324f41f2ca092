/*
 * Follows the first start from the consent page and the question about usage figures to the
 * entrance and the menu. Launch is called repeatedly on the same data folder, so each start shows
 * which answers were stored by the one before. The later tests cover a folder that cannot be
 * written, a machine without network and the form of an e-mail address.
 */
using Wheelhouse.Accounts;
using Wheelhouse.Frame;

namespace App.Tests.Accounts;

public sealed class FirstStartTests : SignInPageTest
{
    static bool IsAsking => UIViewRoot.ViewIsExist(ModuleType.MT_InfoShow);

    bool AsksForConsent => Headless.Find("ViewLoginAndRegister").Find("ViewPrivacyPolicy") is not null;

    [Fact]
    public void Each_of_the_two_questions_is_asked_until_it_is_answered()
    {
        Launch();
        // Refusing consent explains itself in a prompt and then returns to the same page. No event
        // is raised on the way.
        Choose(Consent + "CancelButton");
        Assert.Equal(TextOf("agreement_notification_disagree_text"), Headless.Text("Short/ContentText"));
        Choose(Prompt + "OKButton");
        Assert.True(AsksForConsent);
        Assert.Empty(Said());

        // This start ends with the second question open. The next one therefore asks it again but
        // no longer asks for consent.
        Launch();
        Choose(Consent + "OKButton");
        Assert.Equal((false, true), (AsksForConsent, IsAsking));

        Launch();
        Assert.False(AsksForConsent);
        Assert.Equal(TextOf("account_window_plan_content"), Headless.Text("Short/ContentText"));
        Choose(Prompt + "OKButton");

        Launch();
        Assert.Equal((false, false), (AsksForConsent, IsAsking));
        Assert.True(UserSettings.ProductImprove.Value);
    }

    [Fact]
    public void A_data_folder_that_cannot_be_written_is_named_once_and_the_account_service_is_not_blamed()
    {
        // Both questions are answered while the folder is still writable, so the prompt after the
        // next Launch can only be the one about the folder.
        ToEntrance();
        // A directory that bears the name of the test file makes writing that file fail.
        Directory.CreateDirectory(DataFolder.TestFile);   // permissions would not stop a test that runs as root
        Launch();
        Assert.StartsWith(App.Folder, Headless.Text("Short/ContentText"));
        Choose(Prompt + "OKButton");
        Headless.Seconds(3);
        // The service fails as well, yet the toast names the folder. No second prompt opens, since
        // the start has already shown one.
        Service.Reply = (200, """{"code":100}""");
        Forget();
        Choose("WithoutAccountButton");
        Assert.Equal([$"Error: {TextOf("data_folder_readonly_title")}"], Toasts());
        Assert.False(IsAsking);
    }

    [Fact]
    public void Without_account_and_network_one_click_leads_to_the_menu_and_the_next_start_needs_none()
    {
        App.Online = false;
        // With a host configured, login and registration need the network. Accounts kept on this
        // machine do not, as the next test shows.
        Configure("accounts.north.school");
        ToEntrance();
        Choose("Entrance/LoginButton", "RegisterButton");
        Assert.Equal(Enumerable.Repeat($"Error: {TextOf("account_nonetwork_toast")}", 2), Toasts());

        Forget();
        Choose("WithoutAccountButton");
        Assert.Equal(["Event_Logic_LoginSucess", "Event_CheckHasQuestionnaire"], Said());
        Assert.True(InMenu && Account.IsLocalUser);
        Toast.ToastAction = null;
        Assert.False(Toast.GetCurResidentToastHide);

        // The local user is remembered, so this start passes both the entrance and the questions.
        Launch();
        Assert.True(InMenu && !IsAsking);
    }

    [Fact]
    public void An_account_on_this_machine_needs_no_network()
    {
        App.Online = false;
        ToLogin();
        Enter(Email, Password);
        Enter(Service.Captcha);
        Assert.True(InMenu);
    }

    /// <summary>
    /// The domain needs a dot and an ending of more than one letter, unless it is an address in
    /// brackets. The row with "\n" matters because in .NET a pattern ending in $ also matches
    /// before a final newline.
    /// </summary>
    [Theory]
    [InlineData("a.b-c_d@mail.example.org", true), InlineData("юля@почта.ru", true), InlineData("a@[10.0.0.1]", true)]
    [InlineData("o'neil+7b@north.school", true), InlineData("юля@школа.рф", true), InlineData("a@b.xn--p1ai", true)]
    [InlineData("a@b.c", false), InlineData("a@org", false), InlineData("a@b@c.org", false)]
    [InlineData("a@b.org ", false), InlineData("a@b.org\n", false), InlineData("", false)]
    public void An_address_is_known_by_its_form(string text, bool isEmail) => Assert.Equal(isEmail, ViewLoginAndRegister.IsEmail(text));
}
