/*
 * Shows one list as a cell that folds open and shut. UpdateListValues brings in the name and
 * values, and a press on the arrow flips isExpand and starts the tween. Both paths end in Resize,
 * which turns the open part into height, opacity and scale. Element nodes are made and filled only
 * while the cell is expanded.
 */
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;

namespace Wheelhouse.Lab.Views;

/// <summary>One list of a running program: its name and length, and its elements when it is opened.</summary>
public sealed class StatusListCell : Component
{
    const float CollapsedHeight = 60, RowHeight = 48, ExpandedPadding = 72, Seconds = 0.2f;

    [At("Key")] readonly Text key = null!;
    [At("LengthText")] readonly Text length = null!;
    [At("ArrowImage")] readonly Icon arrow = null!;
    [At("ListPanel")] readonly CanvasGroup panel = null!;
    [At("ListPanel/VarListCellSample")] readonly Node sample = null!;

    readonly List<Node> elements = [];
    List<ZylScratchListVariableInfo> ListValues = [];
    bool isExpand;

    /// <summary>How far the list is open, from 0 to 1.</summary>
    float opened;

    /// <summary>
    /// Keeps the given list itself, not a copy, since ShowElements reads it again on a later
    /// opening. Resizing at the current part fits the height to the new count without breaking off
    /// a running tween.
    /// </summary>
    public void UpdateListValues(string name, List<ZylScratchListVariableInfo> values)
    {
        ListValues = values;
        key.Value = StatusTexts.WithoutPrefix(name, "list_");
        length.Value = $"{Languages.GetTextByKey("lab_varlist_length")}:{values.Count}";
        if (isExpand) ShowElements();
        Resize(opened);
    }

    void OnArrowImageButtonClick()
    {
        isExpand = !isExpand;
        PlayListPanelAnim(isExpand);
    }

    void PlayListPanelAnim(bool expand)
    {
        if (expand) ShowElements();
        arrow.Symbol = expand ? "chevron-up" : "chevron-down";
        // Starts from the part reached so far, so a second press halfway turns the motion round
        // without a jump.
        float from = opened;
        Scene.Tweens.Stop(this);
        Scene.Tweens.Run(this, Seconds, t => Resize(float.Lerp(from, expand ? 1 : 0, t))).With(Eases.SineOut);
    }

    void ShowElements()
    {
        while (elements.Count < ListValues.Count)
        {
            var element = sample.Clone();
            element.Name = $"{elements.Count}";
            element.Get<Text>("IndexText").Value = $"{elements.Count + 1}";
            elements.Add(element);
        }
        // Nodes beyond the present count are hidden, not destroyed, and serve again when the list
        // grows.
        for (int i = 0; i < elements.Count; i++)
        {
            elements[i].Active = i < ListValues.Count;
            if (!elements[i].Active) continue;
            elements[i].Get<Text>("ValueText").Value = ListValues[i].text ?? StatusTexts.OfValue(ListValues[i].value);
        }
    }

    /// <summary>Fits the cell's height to its elements, of which two stand in a row.</summary>
    void Resize(float part)
    {
        opened = part;
        // Rounds up: 5 elements need 3 rows, so the open cell is 3 * 48 + 72 = 216 high. An empty
        // list stays at 60 even when open.
        int rows = (ListValues.Count + 1) / 2;
        Node.Height = rows == 0 ? CollapsedHeight : float.Lerp(CollapsedHeight, rows * RowHeight + ExpandedPadding, part);
        panel.Alpha = part;
        panel.Node.Scale = new(1, part, 1);
    }
}
