/*
 * Lists the bulletins of the current language and shows the chosen one on a card beside the list.
 * OnStart makes a row for each by cloning a template, and a click on a row runs Select, which
 * fills the card, marks the bulletin as read and keeps its link for the link button. The card's
 * height depends on its laid-out text, so FitCard runs after each selection and again in every
 * late update.
 */
using Engine;
using Wheelhouse.Frame;
using Wheelhouse.News;
using Wheelhouse.Services;

namespace Wheelhouse.Maintenance;

/// <summary>The news in the user's language: a list, and the chosen one in full.</summary>
public sealed class ViewBulletin() : TransientView(ModuleType.MT_Bulletin)
{
    [At("NoBulletin")] readonly Node mNoBulletinView = null!;
    [At("LeftBar")] readonly Node mLeftBar = null!;
    [At("LeftBar/Viewport/Content/BulletinCell")] readonly Node mTemplate = null!;
    [At("RightBar")] readonly Node mRightBar = null!;
    [At("RightBar/Viewport")] readonly ScrollRect mDetail = null!;
    [At("RightBar/Viewport/Content")] readonly Node mDetailText = null!;
    [At("RightBar/Viewport/Content/Title")] readonly Text mTitle = null!;
    [At("RightBar/Viewport/Content/Time")] readonly Text mDate = null!;
    [At("RightBar/Viewport/Content/Text")] readonly Text mContentView = null!;
    [At("RightBar/Link")] readonly Node mLinkButton = null!;
    [At("RightBar/Link/Content/Address")] readonly Text mLinkView = null!;

    /// <summary>The margins around the text, and below it where a link follows; and what the card leaves free of the page.</summary>
    const float Margin = 40, LinkMargin = 132, AboveAndBelow = 228;

    Node? mSelectedCell;
    string? mLink;

    protected override void OnStart()
    {
        var bulletins = ZylBulletinManager.DefaultManager.GetBulletins(Languages.CurrentLanguageType);
        mNoBulletinView.Active = bulletins.Count == 0;
        mLeftBar.Active = bulletins.Count > 0;
        foreach (var bulletin in bulletins) AddRow(bulletin);
    }

    protected override void OnLateUpdate(float seconds) => FitCard();

    /// <summary>The card is as high as its text, as far as the page allows.</summary>
    void FitCard()
    {
        // With a link, below is 132, so the viewport's Y size becomes -172 and it moves by 46 to
        // leave room for the link; without one the values are -80 and 0. A text 300 high with a
        // link asks for a card of 472, unless the page's height less 228 is smaller.
        float below = mLinkButton.Active ? LinkMargin : Margin;
        var viewport = mDetail.Node;
        viewport.SizeDelta = viewport.SizeDelta with { Y = -Margin - below };
        viewport.Pos = viewport.Pos with { Y = (below - Margin) / 2 };
        mRightBar.Height = Math.Min(mDetailText.Height + Margin + below, Node.Height - AboveAndBelow);
    }

    /// <summary>
    /// Month and day aren't padded, so March is 3 and not 03.
    /// </summary>
    static string DateOf(ZylBulletin bulletin) =>
        ZylHelper.DateTimeFromUTCTime(bulletin.PublicDate) is var day ? $"{day.Year}.{day.Month}.{day.Day}" : "";

    /// <summary>Chinese and Japanese lines break anywhere; breaking at their few spaces would leave them half empty.</summary>
    static string Unbroken(string text) =>
        Languages.CurrentLanguageType is ZylLanguageType.zh or ZylLanguageType.ja ? text.Replace(' ', '\u00A0') : text;

    void AddRow(ZylBulletin bulletin)
    {
        var row = mTemplate.Clone();
        // The count already includes the clone. With the template as the only child before, the
        // first row makes it 2 and is named Cell0, the name that marks the first button below.
        row.Name = $"Cell{row.Parent!.Children.Count - 2}";
        row.Get<Text>("Panel/Title").Value = bulletin.Title;
        row.Get<Text>("Panel/Time").Value = DateOf(bulletin);
        // The row previews only the first line. Split returns at least one piece, so empty content
        // gives an empty preview.
        row.Get<Text>("Panel/Content").Value = Unbroken(bulletin.Content.Split('\n')[0]);
        ShowRead(row, bulletin.HasRead);
        var button = row.Get<Button>()!;
        button.First = row.Name == "Cell0";
        button.Click += () => Select(row, bulletin);
        row.Active = true;
    }

    /// <summary>Without the dot, the text takes its place.</summary>
    static void ShowRead(Node row, bool read)
    {
        row["ReadMark"].Active = !read;
        row.Get<States>()!.Set("read", read);
    }

    void Select(Node row, ZylBulletin bulletin)
    {
        // The old row is cleared before the new one is set, so choosing the same row again leaves
        // it selected.
        mSelectedCell?.Get<States>()!.Set("selected", false);
        row.Get<States>()!.Set("selected", true);
        mSelectedCell = row;
        mTitle.Value = Unbroken(bulletin.Title);
        mDate.Value = DateOf(bulletin);
        mContentView.Value = Unbroken(bulletin.Content);
        mRightBar.Active = true;
        // The scroll position would otherwise carry over from the bulletin read before.
        mDetail.Offset = default;
        mLink = bulletin.Link;
        mLinkView.Value = mLink ?? "";
        mLinkButton.Active = mLink is not null;
        ShowRead(row, true);
        ZylBulletinManager.DefaultManager.SetHasRead(bulletin);
        // The new text has no height until the layout is rebuilt, and FitCard reads that height,
        // so the order matters.
        Layout.Rebuild(mDetailText);
        FitCard();
    }

    void OnLinkButtonClicked()
    {
        Debuger.Log("[VTL][Bulletin]: Click Link....");
        if (mLink is not null) Links.Open(new(mLink));
    }

    void OnBackButtonClicked() => Close();
}
