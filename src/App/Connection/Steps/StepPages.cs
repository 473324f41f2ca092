using Engine;

namespace Wheelhouse.Connection;

/// <summary>The pages of one mode, one for each step. The back button leads back through them to the list of modes.</summary>
public abstract class StepPages : Component
{
    readonly Stack<Node> backStack = [];

    protected PageLeft PageLeft => Node.Parent!.Get<PageLeft>("PageLeft");

    protected abstract Node FirstPage { get; }

    /// <summary>Whether the back button leads back; otherwise it closes the connection page.</summary>
    protected virtual bool GoesBack => true;

    StepLayout Layout => Node.GetInParents<StepLayout>()!;

    protected override void OnEnable()
    {
        FirstPage.Active = true;
        backStack.Push(FirstPage);
        if (GoesBack) ResetBackBtn();
    }

    void ResetBackBtn() => Layout.Back = OnBackBtnClick;

    protected override void OnDisable() => backStack.Clear();

    protected void TurnTo(Node page)
    {
        PageLeft.MoveForward();
        backStack.Peek().Active = false;
        page.Active = true;
        backStack.Push(page);
    }

    protected void OnBackBtnClick()
    {
        if (!backStack.TryPop(out var left)) return;
        PageLeft.MoveBackward();
        left.Active = false;
        if (backStack.TryPeek(out var before))
        {
            before.Active = true;
            return;
        }
        Layout.Back = null;
        Node.Parent!.Active = false;
        Layout.ModeList.Active = true;
        StepLayout.ShowTitle("setting_connect_toconnect_desc");
    }
}
