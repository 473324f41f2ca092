using Engine;

namespace Wheelhouse.Frame;

/// <summary>Covers the screen with a spinner until what it waits for is done, or another state of the application begins.</summary>
public sealed class ViewWaitting : UIView
{
    [At("Text")] readonly Text text = null!;

    public string Text { set => text.Value = value; }

    /// <summary>Still takes all input.</summary>
    public void Hide() => Node.Get<CanvasGroup>()!.Alpha = 0;

    protected override void OnCreate() => this.Bus(CommonEventID.Event_Logic_StateEnter, OnStateEnter);

    void OnStateEnter() => Waitting.CloseWitting();
}
