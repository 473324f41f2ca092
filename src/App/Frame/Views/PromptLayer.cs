namespace Wheelhouse.Frame;

/// <summary>Holds all prompts that stand, the newest in front. None outlives a change of the application's state.</summary>
public sealed class PromptLayer : UIView
{
    protected override void OnCreate() => this.Bus(CommonEventID.Event_Logic_StateEnter, OnStateEnter);

    void OnStateEnter() => InfoShow.ClosePrompt();
}
