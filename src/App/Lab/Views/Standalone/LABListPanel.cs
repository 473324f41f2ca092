/*
 * Shows block and Python programs in two row lists, of which the switch makes one visible, and
 * passes the user's changes to the store. A row's edit button fills EditingProject and opens the
 * sheet; rename, delete and share then act on that program. Renaming and deleting go through
 * Change, which refreshes both lists after the write. The panel also listens for updated and
 * received programs, which can come while it is hidden. Opening a program only sets the store's
 * current project and sends an event.
 */
using System.Text;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using Wheelhouse.Lab.Store;
using Wheelhouse.Lab.Web;

namespace Wheelhouse.Lab.Views;

/// <summary>The user's programs as a list of our own, without a web page: open, rename, share, delete.</summary>
public sealed class LABListPanel : Component, IClick, ICancel
{
    const int WidestTitle = 20;
    const float SheetMargin = 24;

    [At("BlockListPanel/BlockScrollView")] readonly ProgramRows blocks = null!;
    [At("PyCodeListPanel/PyCodeScrollView")] readonly ProgramRows python = null!;
    [At("TopBar/SwitchButton")] readonly ButtonSwitch showsBlocks = null!;
    [At("Alerts/EditPanel")] readonly Node editPanel = null!;
    [At("Alerts/DeleteAlert")] readonly Node deleteAlert = null!;
    [At("Alerts/RenameAlert")] readonly Node renameAlert = null!;
    [At("Alerts/RenameAlert/Content/Name")] readonly InputField name = null!;

    /// <summary>
    /// Set by OpenEditSheet and kept after the sheet closes, because the rename and delete alerts
    /// still need it.
    /// </summary>
    ZylScratchProject? EditingProject;
    /// <summary>
    /// The last text that OnNameTyped let through, to go back to when a longer one is refused.
    /// </summary>
    string acceptedName = "";

    static ZylLabManager Store => ZylLabManager.Instance;

    /// <summary>The length of a title. A character of three bytes, as in Chinese, counts twice.</summary>
    static int Width(string title)
    {
        int bytes = Encoding.UTF8.GetByteCount(title);
        // For "ab中" there are 5 bytes and 3 chars, so the width is 5 - 2 / 2 = 4.
        return bytes - (bytes - title.Length) / 2;
    }

    /// <summary>A template may bind it. It does nothing: slots are filled on the coding page.</summary>
    public void OnSkillButtonClick() { }

    public void Cancel() => OnBackgroundClick();

    public void Click(PointerEvent e)
    {
        // The sheet and the alerts are siblings, so this is true when the pointer is over the
        // backdrop of one of them, and false over something inside its content.
        if (e.Over?.Parent == editPanel.Parent) OnBackgroundClick();
    }

    protected override void OnCreate()
    {
        showsBlocks.ToggleEvent += ShowKind;
        name.Changed += OnNameTyped;
        // Confirming on the screen keyboard takes the same path as confirming in the alert.
        name.KeysWanted += () => ScreenKeyboard.Open(name, renameAlert, () => OnReNameSkill(true));
        foreach (var rows in (ProgramRows[])[blocks, python])
        {
            rows.Opened += Open;
            rows.Edited += OpenEditSheet;
        }
    }

    protected override void OnStart()
    {
        showsBlocks.SetIsOnImmediately(true);
        Debuger.Log($"lab:----->BlockProjects Count:{Store.BlockProjects.Count}");
        Debuger.Log($"lab:----->PythonProjects Count:{Store.PythonProjects.Count}");
        this.Bus(LABEventID.Event_UpdateScratch, OnUpdateScratch);
        this.Bus(DspReceiverEvent.GetDspPath, OnReceived);
    }

    void ShowKind(bool isBlocks)
    {
        blocks.Node.Parent!.Active = isBlocks;
        python.Node.Parent!.Active = !isBlocks;
        VirtualControlManager.Instance?.CurrentCodePageType = isBlocks ? DspCodeType.Scratch : DspCodeType.Python;
    }

    /// <param name="index">Among the programs of both kinds.</param>
    void OnUpdateScratch(int index, bool? all) => Refresh(all == true ? null : Store.ScratchProjects.ElementAtOrDefault(index));

    /// <summary>
    /// Null asks for a full refresh. OnUpdateScratch also ends up with null when its index is out
    /// of range.
    /// </summary>
    void Refresh(ZylScratchProject? only = null)
    {
        blocks.Refresh(only);
        python.Refresh(only);
    }

    void OnReceived(ZylScratchProject program)
    {
        var rows = program.CodeType == DspCodeType.Python ? python : blocks;
        // The rows must know the new program before the list is scrolled and its first row
        // highlighted.
        Refresh();
        if (Node.Shown)
        {
            // The switch is touched only if the program's own list is hidden. While the whole
            // panel is off the screen, it keeps its setting.
            if (!rows.Node.Shown) showsBlocks.isOn = rows == blocks;
            rows.ScrollToTop();
        }
        rows.HighlightFirst();
    }

    void OnNewProjectButtonClick() => Open(null);

    /// <summary>
    /// Null stands for a new program. The store is set before the event, so that listeners find the
    /// right project.
    /// </summary>
    static void Open(ZylScratchProject? program)
    {
        Store.CurrentEditingProject = program;
        EventMachine.SendEvent(LABEventID.Event_OpenBlock);
    }

    /// <summary>Opens the menu of a program below its row's button, as far as the screen allows.</summary>
    void OpenEditSheet(ZylScratchProject program, Node button)
    {
        EditingProject = program;
        editPanel.Active = true;
        var sheet = editPanel["Content"];
        // The sheet's centre for which its top touches the button's lower edge. With the button at
        // 0 and heights of 40 and 200, it is -120, and the top lies at -20.
        float below = editPanel.ToLocal(new(0, button.WorldPosition.Y)).Y - (button.Height + sheet.Height) / 2;
        // The larger value wins, which keeps the sheet 24 units above the panel's lower edge: with
        // that edge at -540 and a height of 200, the centre goes no lower than -416.
        sheet.LocalPosition = sheet.LocalPosition with { Y = Math.Max(below, editPanel.Corner.Y + sheet.Height / 2 + SheetMargin) };
    }

    void OnRenameButtonClick()
    {
        editPanel.Active = false;
        renameAlert.Active = true;
        Layout.Rebuild(renameAlert);   // the field marks its selection at once
        acceptedName = EditingProject?.Title ?? "";
        name.SetSilently(acceptedName);
        Scene.Focus.Set(name);
    }

    /// <summary>Keeps a title from getting too long. One that is already may still be shortened.</summary>
    void OnNameTyped(string typed)
    {
        // With an accepted width of 24 the limit is 23, so 24 is refused and 23 is taken, which
        // lowers the limit to 22. From 21 down it stays at 20.
        if (Width(typed) > Math.Max(WidestTitle, Width(acceptedName) - 1)) name.SetSilently(acceptedName);
        else acceptedName = typed;
    }

    void OnReNameSkill(bool confirm)
    {
        // Confirming an empty name leaves the alert open; cancelling closes it whatever was typed.
        if (confirm && name.Value == "") return;
        renameAlert.Active = false;
        if (confirm && EditingProject is { } program) Change(() => Store.RenameProject(program, name.Value));
    }

    void OnDeleteButtonClick()
    {
        editPanel.Active = false;
        deleteAlert.Active = true;
    }

    void OnDeleteSkill(bool confirm)
    {
        deleteAlert.Active = false;
        if (!confirm || EditingProject is not { } program) return;
        // Sent before the deletion, with the values that identify the program to listeners.
        EventMachine.SendEvent(LABEventID.Event_DeleteScratch, program.GuidNum, program.Sign);
        Change(() => Store.DeleteProject(program));
    }

    void Change(Action write)
    {
        // The lists are refreshed whatever Try reports, so the rows follow what the store holds
        // then.
        ProgramWriting.Try(write);
        Refresh();
    }

    void OnShareSkillButtonClick()
    {
        editPanel.Active = false;
        if (EditingProject is { } program) ZylControllerManager.Instance.GetNativeController().ShareFile(Store.PathForProject(program));
    }

    void OnBackgroundClick() => editPanel.Active = renameAlert.Active = deleteAlert.Active = false;

    void OnBackToEntrancePanelButtonClick()
    {
        // Leaves the panel as it should look when next opened: both lists at the top and the
        // blocks in front. The parent is hidden last.
        blocks.ScrollToTop();
        python.ScrollToTop();
        showsBlocks.SetIsOnImmediately(true);
        ShowKind(isBlocks: true);
        Node.Parent!.Active = false;
    }
}
