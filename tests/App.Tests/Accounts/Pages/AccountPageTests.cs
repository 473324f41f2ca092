/*
 * Drives the account page and the questionnaire by clicks in a headless window, then compares the
 * toasts, the open views, the Account state and the files in the data folder. Arrive brings a test
 * to the menu without network or account. A further Launch shows what outlasts a restart, and
 * SignOut followed by GoOn or SignInAnother shows what belongs to which user. Settings on Service,
 * such as Only, Away and Delay, have to be made before the request they are to spoil, and Recover
 * ends them.
 */
using Engine;
using Newtonsoft.Json.Linq;
using Wheelhouse.Accounts;
using Wheelhouse.Frame;

namespace App.Tests.Accounts;

/// <summary>The account page and the three questions, for the user who starts without an account.</summary>
public sealed class AccountPageTests : SignInPageTest
{
    InputField Name => Headless.Find("ViewAccount/NameInputField").Get<InputField>()!;
    static bool IsAsked => IsViewOpen(ModuleType.MT_Questionnaire);

    (string Name, int Picture) InMenuBar =>
        (Headless.Text("Top/customButton/Text"), Headless.Find("Top/customButton/Image").Get<PlayerPicture>()!.Avatar);

    /// <summary>
    /// Reads the file again at each use, one entry for each user in file order, so index 0 is the
    /// user who was asked first and index 1 the next.
    /// </summary>
    JToken[] Answers => [.. JObject.Parse(File.ReadAllText(PathOf("answers.json"))).Properties().Select(user => user.Value)];

    /// <summary>
    /// Answers both questions of a first start, then goes on without an account. Passing figures as
    /// true agrees to the second one, and without that agreement no questionnaire opens.
    /// </summary>
    void Arrive(bool figures = false)
    {
        App.Online = false;
        Launch();
        Choose(Consent + "OKButton", Prompt + (figures ? "OKButton" : "CancelButton"));
        GoOn();
    }

    /// <summary>
    /// Needs the entrance on screen. The three seconds let the sign-in finish and a questionnaire
    /// open if one is due.
    /// </summary>
    void GoOn()
    {
        Choose("WithoutAccountButton");
        Headless.Seconds(3);
    }

    /// <summary>
    /// Needs the menu with the account page closed, because the first click opens that page. Two
    /// seconds later the entrance is back and GoOn can follow.
    /// </summary>
    void SignOut()
    {
        Choose("Top/customButton", "LogoutButton", Prompt + "OKButton");
        Headless.Seconds(2);
    }

    /// <summary>
    /// Sends by hand the two events that a start from the entrance raises, in the same order, so
    /// that menu and questionnaire react to the new user.
    /// </summary>
    void SignInAnother()
    {
        App.Online = true;
        Register();
        EventMachine.SendEvent(CommonEventID.Event_Logic_LoginSucess);
        EventMachine.SendEvent(CommonEventID.Event_CheckHasQuestionnaire);
        Headless.Seconds(3);
    }

    [Fact]
    public void A_profile_is_kept_only_by_Save_and_comes_back_with_its_user_alone()
    {
        Arrive();
        Headless.Click("Top/customButton");
        // A name of blanks stays in the field as typed. It is Save that refuses it, with a
        // warning.
        Name.Value = "  ";
        Headless.Seconds(2);
        Assert.Equal("  ", Name.Value);
        Choose("SaveButton");
        Assert.Equal($"Warning: {TextOf("account_name_none_toast")}", Toasts()[^1]);

        Name.Value = " Rover ";
        Choose("ViewAccount/Avatar", "Avatar3", "AvatarSelectGroup/Panel/OkButton", "Female");
        // The menu bar still shows the old name and picture here, since edits on the page count
        // only after Save. The saved name then loses its outer blanks: " Rover " becomes "Rover".
        Assert.Equal(("Player", 0), InMenuBar);
        Choose("SaveButton");
        Assert.Equal([$"Sucess: {TextOf("account_changeinfo_sucess_toast")}"], Toasts());
        Assert.Equal((false, ("Rover", 3)), (IsViewOpen(ModuleType.MT_Account), InMenuBar));
        Launch();
        Assert.Equal((("Rover", 3), 1), (InMenuBar, Account.GetCurrentUserSex()));

        // Closing with an unsaved name raises a prompt. The first pass cancels and "Rover" stays,
        // the second confirms and "Ranger" is kept.
        foreach (var (answer, name) in new[] { ("CancelButton", "Rover"), ("OKButton", "Ranger") })
        {
            Choose("Top/customButton");
            Headless.Type("Ranger");
            // Each Escape opens or closes the prompt without losing the typed name. The third
            // leaves it open, which the choice of an answer below depends on.
            foreach (bool asks in (bool[])[true, false, true])   // Escape is no answer
            {
                Headless.Tap(Key.Escape);
                Headless.Seconds(0.5f);
                Assert.Equal((asks, "Ranger"), (IsViewOpen(ModuleType.MT_InfoShow), Name.Value));
            }
            Choose(Prompt + answer);
            Assert.Equal((false, name), (IsViewOpen(ModuleType.MT_Account), InMenuBar.Name));
        }

        // A cancelled logout leaves the user signed in with the page still open, so it is closed
        // before SignOut starts from the menu.
        Choose("Top/customButton", "LogoutButton", Prompt + "CancelButton", "ViewAccount/CloseButton");
        Assert.True(Account.isLogin);
        SignOut();
        Launch();
        Assert.False(InMenu);
        SignInAnother();
        Account.SetSignAvatarId(6);
        // The user before had 1 after choosing Female, so 2 shows that the choice has not passed
        // to the next one.
        Assert.Equal(2, Account.GetCurrentUserSex());
        Assert.NotEqual("Ranger", InMenuBar.Name);
        Choose("Top/customButton", "ViewAccount/Avatar", "Avatar2", "AvatarSelectGroup/Panel/OkButton", "SaveButton");
        Assert.Equal(("", 2), (Account.GetCurrentUserName(), Account.avatarId));   // who has no name gets none by that
        // Back without an account, the local user finds the name and picture saved before the
        // other one signed in.
        SignOut();
        GoOn();
        Assert.Equal(("Ranger", 3), InMenuBar);
    }

    [Fact]
    public void A_save_that_fails_says_why_and_a_token_that_has_run_out_leads_to_the_entrance()
    {
        Arrive();
        // Reading the toasts also empties the list, so the next comparison sees only what Save
        // brings.
        Toasts();
        Service.Away = true;
        Choose("Top/customButton", "SaveButton");
        Assert.Equal([$"Error: {TextOf("account_changeinfo_fail__neterror_toast")}"], Toasts());
        Service.Recover();
        // The service is reachable again, so this time Save fails on the token. That ends in a
        // prompt whose OK signs the user out.
        Account.SignProfileModel.token = "unknown";
        Choose("Top/customButton", "SaveButton", Prompt + "OKButton");
        Headless.Seconds(2);
        Assert.Equal((false, true), (Account.isLogin, IsViewOpen(ModuleType.MT_LoginAndRegister)));
    }

    [Fact]
    public void Each_user_is_asked_once_and_answers_outlast_a_service_that_is_down()
    {
        Arrive(figures: true);
        Choose("StartButton", "QuestionPanel1/ChociesPanel/Choice3", "QuestionPanel2/ChociesPanel/Choice2");
        // Two of three questions are answered at this point, which is not enough to enable OK.
        Assert.False(Headless.Find("Content/OKButton").Get<Button>()!.Interactable);
        // Limits the outage to the sending of the answers. The panel stays open and keeps the
        // choices, so after Recover a single click on OK is enough.
        Service.Only = "research";
        Service.Away = true;
        Choose("QuestionPanel3/ChociesPanel/Choice5", "Content/OKButton");
        Assert.Equal((true, $"Error: {TextOf("common_networkerror_toast")}"), (IsAsked, Toasts()[^1]));
        Service.Recover();
        Choose("Content/OKButton");
        Assert.False(IsAsked);
        // The last three values are the choices clicked above: 3, 2 and 5.
        Assert.Equal("1 0 1 3 2 5", string.Join(' ', Answers.Single().Values().Take(6)));
        Assert.Equal(("PC", "Linux"), ($"{Answers[0]["mbrand"]}", $"{Answers[0]["ostype"]}"));

        SignOut();
        GoOn();
        Assert.False(IsAsked);
        SignOut();
        SignInAnother();
        Assert.True(IsAsked);
        // Escape closes the questionnaire without answers, and the second user's entry records
        // that as close = 1.
        Headless.Tap(Key.Escape);
        Headless.Seconds(0.5f);
        Assert.Equal((false, 1), (IsAsked, (int)Answers[1]["close"]!));
    }

    [Fact]
    public void Nobody_is_asked_without_consent_nor_on_a_reply_that_was_meant_for_the_user_before()
    {
        Arrive();
        Assert.False(IsAsked);
        // Consent is given only now, so the check sent below really asks the service. Its reply is
        // held for three seconds, until after the sign-out.
        UserSettings.ProductImprove.Value = true;
        Service.Only = "research";
        Service.Delay = 3;
        EventMachine.SendEvent(CommonEventID.Event_CheckHasQuestionnaire);
        SignOut();
        // SignOut has already waited two seconds. Two more exceed the delay of three, so the late
        // reply is in before the panel is called for.
        Headless.Seconds(2);
        EventMachine.SendEvent(CommonEventID.Event_TryShowQuestionnairePanel);
        Headless.Seconds(4);
        Assert.False(IsAsked);
    }

    /// <summary>
    /// In the first three rows driverAge goes to the own column and "0" to the other, with driver 3
    /// they change places, and driverAge 5 leaves both null.
    /// </summary>
    [Theory]
    [InlineData(1, 1, 4, "4", "0")]
    [InlineData(3, 2, 4, "4", "0")]
    [InlineData(1, 2, 1, "1", "0")]
    [InlineData(3, 2, 5, null, null)]
    [InlineData(1, 3, 4, "0", "4")]
    public void The_drivers_age_is_told_as_the_own_or_as_anothers(int ownAge, int driver, int driverAge, string? own, string? others)
    {
        Launch();
        var record = Qx_questionnaire.Answered(ownAge, driver, driverAge);
        Assert.Equal((own, others), (record.answer_equal_user_age, record.answer_not_equal_user_age));
    }

    [Fact]
    public void With_every_host_configured_neither_figures_nor_crashes_nor_the_local_token_leave_the_machine()
    {
        using var server = new LoopbackServer("{}");
        ExpectErrors("Get Country Code By Network Error");
        var configuration = JObject.Parse(File.ReadAllText(PathOf("configuration.json")));
        // One server stands behind all five names, so server.Heard collects what is sent to any of
        // them. The file has to be written before Arrive, because Launch reads it.
        configuration["Hosts"] = new JObject(
            ((string[])["account", "questions", "news", "location", "www"]).Select(service => new JProperty(service, server.Address)));
        File.WriteAllText(PathOf("configuration.json"), configuration.ToString());
        Arrive(figures: true);
        // Going online only after Arrive keeps the user a local one, whose token must not be sent.
        App.Online = true;
        Choose("ContentPanel/CloseButton", "Top/customButton", "SaveButton");
        Scene.Try(0, static _ => throw new InvalidOperationException("on purpose"));
        Errors.Clear();
        Headless.Seconds(10);

        Assert.Contains("qx_app_page", File.ReadAllText(PathOf("data/usage.jsonl")));
        var crash = JObject.Parse(File.ReadLines(PathOf("data/crashes.jsonl")).Single());
        Assert.Equal("System.InvalidOperationException", crash["type"]);
        // The files above prove that figures and a crash were recorded, and this line that
        // requests did go out. Without them the last check would pass on an empty list.
        Assert.NotEmpty(server.Heard);
        Assert.DoesNotContain(server.Heard,
            request => request.Contains("qx_") || request.Contains("on purpose") || request.Contains(Account.GetCurrentToken()!));
    }
}
