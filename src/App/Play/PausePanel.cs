using Engine;

namespace Wheelhouse.Play;

/// <summary>The drawer that slides over the picture while the game waits.</summary>
public sealed class PausePanel : Component
{
    [At(".")] readonly Animator animator = null!;
    [At("FG")] readonly Node shield = null!;
    [At("BgImage/Resume")] readonly Button resume = null!;
    [At("BgImage/ManualSafetyButton/Text_ON")] readonly Node locked = null!;
    [At("BgImage/ManualSafetyButton/Text_OFF")] readonly Node free = null!;

    public void Open()
    {
        Node.Active = true;
        Slide("Open", null);
        Scene.Focus.Set(resume);
    }

    /// <summary>Slides the drawer away. Nothing in it can be pressed meanwhile.</summary>
    public void Close()
    {
        shield.Active = true;
        Slide("Close", () => shield.Active = Node.Active = false);
    }

    public void ShowSafety(bool on)
    {
        locked.Active = on;
        free.Active = !on;
    }

    void Slide(string clip, Action? done)
    {
        animator.Play(clip, done);
        Scene.PlaySound("page_in");
    }
}
