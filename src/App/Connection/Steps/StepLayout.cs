/*
 * Switches between the list of modes and the pages of one mode. OpenMode hides the list and
 * activates a group, whose StepPages may put its own handler into Back; that handler clears Back
 * and shows the list again once its pages run out. Titles and closing travel over the bus, so
 * pages can ask for them without holding the layout.
 */
using Engine;
using Wheelhouse.Frame;
using static Wheelhouse.Connection.QXConnectionEvent;

namespace Wheelhouse.Connection;

/// <summary>A layout with a list of modes, each of which leads through numbered steps.</summary>
public abstract class StepLayout : ConnectionLayout
{
    [At("TopBar/TittleText")] readonly Text title = null!;
    [At("Content/Toggles")] protected readonly Node Toggles = null!;
    [At("Content/Pages")] readonly Node pages = null!;

    /// <summary>What the back button does; null closes the page.</summary>
    public Action? Back { get; set; }

    public Node ModeList => Toggles;

    /// <summary>
    /// Translates the key before sending, so the receiver sets the text as it comes.
    /// </summary>
    public static void ShowTitle(string key) => EventMachine.SendEvent(ChangeTopBarTittle, Languages.GetTextByKey(key));

    protected override void OnCreate()
    {
        this.Bus(CloseQXConnectionUI, OnCloseQXConnectionUI);
        this.Bus(ChangeTopBarTittle, OnChangeTopBarTittle);
    }

    protected void OpenMode(string group, string titleKey)
    {
        Toggles.Active = false;
        pages[group].Active = true;
        ShowTitle(titleKey);
    }

    void OnBackBtnClick()
    {
        // While StepPages has set Back, one press goes back one step; only with null does it close
        // the page.
        if (Back is not null) Back();
        else EventMachine.SendEvent(CloseQXConnectionUI);
    }

    void OnCloseBtnClick() => OnCloseQXConnectionUI();

    void OnCloseQXConnectionUI() => ViewQXConnection.Close();

    void OnChangeTopBarTittle(string text)
    {
        Debuger.Log($"修改topbar的标题:{text}");
        title.Value = text;
    }
}
