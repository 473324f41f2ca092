using Engine;

namespace Wheelhouse.Frame;

/// <summary>One prompt. While it stands, the robot's controls are locked.</summary>
public sealed class ViewInfoShow : Component, ICancel
{
    /// <summary>A message that would be wider than this in one line gets a place to scroll in.</summary>
    const float MAX_LEN = 7800;

    /// <summary>A message of many short lines that is higher than this in the card's width gets a place to scroll in, too.</summary>
    const float HighMessage = 640, MessageWidth = 688;
    const float LongCard = 1100, RowStep = 112, RowGap = 12;

    /// <summary>Titles that only call for attention; the first one stands for none.</summary>
    static readonly string[] plainTitles = ["common_popup_title_tip", "common_popup_normal"];

    [At(".")] readonly States looks = null!;
    [At("Card")] readonly Node card = null!;
    [At("Card/Title")] readonly Text title = null!;
    [At("Card/Short")] readonly Node shortContent = null!;
    [At("Card/Short/ContentText")] readonly Text shortText = null!;
    [At("Card/LongContent")] readonly Node longContent = null!;
    [At("Card/LongContent/Face/ContentTextRect/Content")] readonly Text longText = null!;
    [At("Card/MultiSelect")] readonly Node multiSelect = null!;
    [At("Card/MultiSelect/List")] readonly ScrollRect list = null!;
    [At("Card/MultiSelect/List/Content")] readonly ToggleGroup entries = null!;
    [At("Card/Panel/CancelButton")] readonly Button cancel = null!;
    [At("Card/Panel/CancelButton/Content/Label")] readonly Text cancelLabel = null!;
    [At("Card/Panel/OKButton")] readonly Button confirm = null!;
    [At("Card/Panel/OKButton/Content/Label")] readonly Text confirmLabel = null!;
    readonly RobotLock controls = new();

    /// <summary>How many prompts lay beneath it when it opened.</summary>
    public int ID { get; private set; }

    /// <summary>Says that what it is about has passed, which closes it without an answer.</summary>
    public Func<bool>? Until { get; set; }

    /// <summary>Whether it still waits for an answer.</summary>
    public bool Stands => !Destroyed && confirm.Enabled && Until?.Invoke() != true;

    public string Message => shortText.Value;

    public void Title(string? text)
    {
        Set(title, text, plainTitles[0]);
        looks.Set("plain", plainTitles.Any(key => Languages.GetTextByKey(key) == title.Value));
    }

    public void Info(string text)
    {
        shortText.Value = longText.Value = text;
        float length = shortText.Measure(text.Replace("\n", ""));
        Debuger.Log($"CalculateLengthOfText---->:totalLength:{length:0}");
        bool isLong = length > MAX_LEN || shortText.WantedHeight(MessageWidth) > HighMessage;
        longContent.Active = isLong;
        shortContent.Active = !isLong;
        if (isLong) card.Width = LongCard;
    }

    /// <summary>Makes the button that confirms red, for what can't be undone.</summary>
    public void MarkDangerous() => looks.Set("danger", true);

    /// <summary>Has Escape close it without an answer, where either button does something that Escape must not.</summary>
    public void LetEscapeWithdraw() => cancel.Cancels = false;

    /// <summary>Has the focus begin on the button that cancels, where Enter, pressed too soon, would do harm.</summary>
    public void BeginOnCancel() => (confirm.First, cancel.First) = (false, true);

    void ICancel.Cancel() => Withdraw();

    /// <summary>Every button does this before its own action, which may show the next prompt.</summary>
    public void DestroySelf()
    {
        confirm.Enabled = cancel.Enabled = false;
        Node.Get<Animator>()!.Play("End", Close);
    }

    /// <summary>Closes it without an answer, unless it has closed already.</summary>
    public void Withdraw()
    {
        if (!Destroyed && confirm.Enabled) DestroySelf();
    }

    protected override void OnCreate()
    {
        ID = InfoShow.CurrentInfoShowID;
        this.Bus(CommonEventID.Event_UIView_InfoShow, OnInfoShow);
        controls.Held = true;
    }

    protected override void OnUpdate(float seconds)
    {
        if (Until?.Invoke() == true) Withdraw();
    }

    protected override void OnDestroy() => controls.Held = false;

    /// <summary>Fills the prompt. Only the first filling counts: a later prompt gets the same id when one beneath has closed.</summary>
    void OnInfoShow(object?[] args)
    {
        if (args is not [PromptType type, .., int id] || id != ID) return;
        EventMachine.Unregister(CommonEventID.Event_UIView_InfoShow, OnInfoShow);
        Node.Get<Animator>()!.Play(type == PromptType.Normal ? "Message" : "Question");
        switch (args[1..^1])
        {
            case [string info, var action, var heading, var actionText]:
                Title((string?)heading);
                Info(info);
                SetConfirm((string?)actionText, (Action?)action);
                Scene.PlaySound("toast");
                break;
            case [string info, var action, var refusal, var heading, var cancelText, var actionText]:
                Title((string?)heading);
                Info(info);
                SetCancel((string?)cancelText, (Action?)refusal);
                SetConfirm((string?)actionText, (Action?)action);
                break;
            case [IReadOnlyList<string> texts, int selected, var action, var refusal, var heading, var cancelText, var actionText]:
                Title((string?)heading);
                SetList(texts, selected);
                SetCancel((string?)cancelText, (Action?)refusal);
                SetConfirm((string?)actionText, () => TellChoice((Action<int>?)action));
                break;
        }
    }

    void TellChoice(Action<int>? action)
    {
        if (entries.Index >= 0) action?.Invoke(entries.Index);
    }

    void SetList(IReadOnlyList<string> texts, int selected)
    {
        multiSelect.Active = true;
        for (int i = 0; i < texts.Count; i++)
        {
            var row = Scene.Open("ListRow", entries.Node);
            row.Name = $"Cell{i}";
            row.Get<Text>("Text").Value = texts[i];
        }
        entries.SetSilently(selected);
        FitShortList(texts.Count * RowStep - RowGap);
        Layout.Rebuild(card);
        // Four rows all but fit. Of more, the chosen one comes first, with a little room above it.
        if (texts.Count > 4) list.Offset = new(0, selected * RowStep - 10);
    }

    /// <summary>A list that needn't scroll takes the scroll bar's room, and leaves none empty below it.</summary>
    void FitShortList(float height)
    {
        float spare = list.Node.Height - height;
        if (spare <= 0) return;
        list.Node.Height = height;
        multiSelect.Height -= spare;
        entries.Node.SizeDelta = entries.Node.SizeDelta with { X = 0 };
        entries.Node.Pos = entries.Node.Pos with { X = 0 };
    }

    void SetCancel(string? text, Action? action)
    {
        cancel.Node.Active = true;
        Set(cancelLabel, text, "common_cancel");
        cancel.Click += action;
    }

    void SetConfirm(string? text, Action? action)
    {
        Set(confirmLabel, text, "common_confirm");
        confirm.Click += action;
        confirm.Cancels = !cancel.Node.Active;
    }

    static void Set(Text text, string? value, string otherwise)
    {
        if (string.IsNullOrEmpty(value)) text.Key = otherwise;
        else text.Value = value;
    }

    void Close()
    {
        var prompts = Node.Parent!;
        Node.DestroyNow();
        if (prompts.Children.Count == 0) InfoShow.ClosePrompt();
    }
}
