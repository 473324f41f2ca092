/*
 * Slides a drawer in and fills it from the message log, one cell for each entry in the same order.
 * Fill runs once on creation and again whenever the log changes, and Show rewrites a cell
 * completely, so cells can be reused for other entries. The drawer closes itself when a logic
 * state is entered.
 */
using Engine;
using Wheelhouse.Control;
using Wheelhouse.Frame;

namespace Wheelhouse.Accounts;

/// <summary>A drawer with the robot's latest messages, which follows new ones while it is open.</summary>
public sealed class ViewMessageCenter : UIView
{
    const float SlideSeconds = 0.5f;

    /// <summary>Takes all presses while the drawer moves.</summary>
    [At("FG")] readonly Node FG = null!;
    [At("Content")] readonly Node Content = null!;
    [At("Content/List/Viewport/Content")] readonly Node cellsRoot = null!;
    [At("Content/Empty")] readonly Node empty = null!;

    protected override void OnCreate()
    {
        this.Bus(CommonEventID.Event_Logic_StateEnter, Close);
        MessageLog.Current.Changed += Fill;
        // The log belongs to the application, not to this view, so without this it would go on
        // calling Fill after the view has ended.
        AtEnd(() => MessageLog.Current.Changed -= Fill);
        Fill();
    }

    protected override void OnEnable() => Run(SlideIn());

    IEnumerator<Wait> SlideIn()
    {
        var place = Content.Pos;
        // Starts one width left of the resting place: with X 0 and a width of 400, at -400.
        Content.Pos = place with { X = place.X - Content.Size.X };
        FG.Active = true;
        Scene.Tweens.Move(Content, place, SlideSeconds);
        yield return Wait.Seconds(SlideSeconds);
        FG.Active = false;
    }

    void Close() => CommonEvents.CloseView(ModuleType.MT_MessageCenter);

    void Fill()
    {
        var entries = MessageLog.Current.Entries;
        empty.Active = entries.Count == 0;
        while (cellsRoot.Children.Count < entries.Count) Scene.Open("MessageCell", cellsRoot);
        // New entries push the others down, so each cell is written again. The log never shrinks,
        // so no cells are left over.
        for (int i = 0; i < entries.Count; i++) Show(entries[i], cellsRoot.Children[i]);
    }

    static void Show(MessageLogEntity entry, Node cell)
    {
        var message = entry.Code is { } code ? new MessageEntity(code) : null;
        var looks = cell.Get<States>()!;
        looks.Set("holds", entry.Holds);
        looks.Set("warning", message?.MessageType == MessageEntity.Warning);
        // An entry without a code is a missing module, which looks like a fault.
        looks.Set("error", message is null or { MessageType: MessageEntity.Error });
        cell.Get<Text>("Head/Title").Value =
            Enum.IsDefined(entry.Module) ? MessageEntity.TitleOf(entry.Module) : Languages.GetTextByKey("message_center_robot");
        cell.Get<Text>("Head/Time").Value = entry.Holds ? Languages.GetTextByKey("message_center_now") : entry.TimeStirng;
        cell.Get<Text>("Text").Value = message?.Line ?? Languages.GetTextByKey("setting_device_offline");
    }
}
