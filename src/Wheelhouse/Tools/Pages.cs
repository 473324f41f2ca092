using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Tools;

/// <summary>The program's pages, each with the way to it from the start, and a moment at which it is worth a look.</summary>
static class Pages
{
    public static IReadOnlyDictionary<string, Action<Headless>> All { get; } = new Dictionary<string, Action<Headless>>
    {
        ["Board"] = use =>
        {
            ToMenu(use);
            var root = use.Find("UIViewRoot");
            foreach (var view in root.Children) view.Active = false;
            use.Scene.Open("Board", root);
            use.Run(30);
        },
        ["Menu"] = ToMenu,
        ["Loading"] = use =>
        {
            ToMenu(use);
            Loading.Enable = true;
            Loading.SetValue(0.62f);
            use.Seconds(2);
        },
        ["Prompt"] = use =>
        {
            ToMenu(use);
            InfoShow.ShowSelectPrompt(Languages.GetTextByKey("menu_popup_quit_desc"), () => { }, () => { });
            use.Seconds(1);
        },
    };

    static void ToMenu(Headless use) => use.Seconds(5);
}
