/*
 * Lists the pages that belong to no single area: the widget boards, the logo, the menu, and the
 * prompts, toasts and waiting signs that lie over it. The boards open on an empty canvas, and Logo
 * merely lets 0.9 seconds pass from the start. The overlays go through OverMenu, which reaches the
 * menu, runs one action and waits, so an entry consists of little more than the call that shows
 * it.
 */
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Workbench;

/// <summary>Logo, menu, and the prompts and notices that every area uses.</summary>
sealed class FramePages : IPageList
{
    public IEnumerable<Page> Pages =>
    [
        new("Board", use =>
        {
            use.Scene.Open("Board", use.ToEmptyCanvas());
            use.Run(30);
        }) { InShortBench = true },
        new("WidgetBoard", use =>
        {
            use.Scene.Open("WidgetBoard", use.ToEmptyCanvas());
            use.Run(30);
        }),
        new("Logo", use => use.Seconds(0.9f)),
        new("FolderReadOnly", use =>
        {
            // A directory takes the path of the test file, so a file can't be written there and
            // the folder counts as read-only without any change of permissions. It must exist
            // before time runs, as the start comes after it.
            Directory.CreateDirectory(DataFolder.TestFile);
            use.Seconds(2);
        }) { Walk = Walk.EachLanguage },
        new("Menu", Steps.ToMenu) { InShortBench = true },
        OverMenu("Loading", seconds: 2, show: () =>
        {
            Loading.Enable = true;
            Loading.SetValue(0.62f);
            Loading.SetTipInfo(ModuleType.MT_SinglePlayer);
        }),
        OverMenu("Prompt", () => InfoShow.ShowSelectPrompt(Languages.GetTextByKey("menu_popup_quit_desc"), () => { }, () => { }))
            with { InShortBench = true },
        OverMenu("PromptList", () =>
        {
            // The text keys are built from the enum's names, so a new language also needs a text
            // under setting_language_type_ and its name.
            string[] names = [.. Enum.GetNames<ZylLanguageType>().Select(name => Languages.GetTextByKey($"setting_language_type_{name}"))];
            InfoShow.ShowMultiSelectPrompt(names, 1, null, title: Languages.GetTextByKey("setting_system_language_popup_title"));
        }),
        OverMenu("PromptLong", () =>
        {
            // i % 9 + 1 stays between 1 and 9: i = 1 gives tip 2, i = 8 gives 9 and i = 9 gives 1.
            // The 18 steps thus use each of the nine tips twice.
            var tips = Enumerable.Range(1, 18).Select(i => Languages.GetTextByKey($"loading_tip_single_{i % 9 + 1}"));
            InfoShow.ShowPrompt(string.Join("\n\n", tips));
        }),
        OverMenu("Toast", () => Toast.MakeResidentMessage("APP_Exception_Info")),
        OverMenu("ToastTwoLines", () => Toast.Tell("exception_0x03008200", ToastSheme.Warning)),
        OverMenu("ToastOverPrompt", () =>
        {
            // The prompt is shown first and the toast directly after it, so both are on the screen
            // together.
            InfoShow.ShowPrompt(Languages.GetTextByKey("menu_popup_quit_desc"));
            Toast.Tell("common_connect_sucess_toast", ToastSheme.Sucess);
        }),
        OverMenu("Waiting", () =>
        {
            Waitting.ShowWaitting(Languages.GetTextByKey("loading_title"));
            Toast.Tell("setting_reticle_saved", ToastSheme.Sucess);
        }),
        OverMenu("Log", () => GuiConsole.Instance!.Visible = true),
    ];

    static Page OverMenu(string name, Action show, float seconds = 1) => new(name, use =>
    {
        use.ToMenu();
        show();
        use.Seconds(seconds);
    });
}
