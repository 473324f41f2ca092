using System.Numerics;

namespace Engine;

/// <summary>
/// Chooses one of several texts from a list that opens above everything else. The template holds the node "Label"; the list is the
/// template "DropdownList" with the nodes "Card", "Card/Content" and a hidden row "Card/Content/Row" with the text "Text".
/// </summary>
public sealed class Dropdown : Button
{
    /// <summary>Rows that are seen at once; further ones are scrolled to.</summary>
    const int MostRows = 6;
    const float Gap = 8;

    [At("Label")] readonly Text label = null!;
    Node? list;
    int index;

    /// <summary>Told the place of the text that was chosen.</summary>
    public event Action<int>? Changed;

    /// <summary>New options raise no event; the choice stays where there still is such a place.</summary>
    public string[] Options
    {
        get;
        set
        {
            field = value;
            SetSilently(Math.Clamp(index, 0, Math.Max(0, value.Length - 1)));
            Show();
        }
    } = [];

    public int Index
    {
        get => index;
        set
        {
            if (index == value) return;
            SetSilently(value);
            Changed?.Invoke(value);
        }
    }

    public void SetSilently(int index)
    {
        this.index = index;
        Show();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        Show();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        Close();
    }

    protected override void OnPress()
    {
        if (Options.Length == 0 || Node.Canvas is not { } canvas) return;
        list = Scene.Open("DropdownList", canvas.Node);
        list.Get<Button>()!.Click += Close;
        var row = list["Card/Content/Row"];
        for (int i = 0; i < Options.Length; i++)
        {
            int chosen = i;
            var copy = row.Clone();
            copy.Get<Text>("Text").Value = Options[i];
            var toggle = copy.Get<Toggle>()!;
            toggle.SetSilently(i == index);
            toggle.First = i == index;
            toggle.Click += () => Choose(chosen);
            copy.Active = true;
        }
        Place(list["Card"], row.Height, canvas.Node);
        Layout.Rebuild(list);
        if (list.GetAll<Toggle>().FirstOrDefault(toggle => toggle.IsOn) is { } on) list["Card"].Get<ScrollRect>()?.Show(on.Node);
        ShowState("open", true);
    }

    void Choose(int chosen)
    {
        Close();
        Index = chosen;
    }

    void Close()
    {
        if (list is null) return;
        list.DestroyNow();
        list = null;
        ShowState("open", false);
        if (Running) Scene.Focus.Set(this);
    }

    /// <summary>Puts the list below the field, or above it where the screen ends.</summary>
    void Place(Node card, float row, Node canvas)
    {
        var low = canvas.ToLocal(Node.ScreenBounds.Low) - canvas.Corner;
        float height = row * Math.Min(Options.Length, MostRows) + 2 * Gap;
        float top = canvas.Height - low.Y + Gap;
        if (top + height > canvas.Height) top -= Node.Height + height + 2 * Gap;
        card.Place(low.X, Math.Max(Gap, top), Node.Width, height);
    }

    void Show()
    {
        if (Running) label.Value = index >= 0 && index < Options.Length ? Options[index] : "";
    }
}
