using Engine;

namespace Wheelhouse.Frame;

/// <summary>One toast on the screen.</summary>
public sealed class ToastMessage : Component
{
    [At("Text")] readonly Text text = null!;
    [At(".")] readonly CanvasGroup group = null!;
    [At(".")] readonly Animator animator = null!;
    [At(".")] readonly States looks = null!;

    /// <summary>Comes up from below.</summary>
    public void Rise(string content, ToastIconType icon)
    {
        text.Value = content;
        Look(icon, "Rise");
        Node.Get<KeepOnTop>()!.Foremost = true;
    }

    /// <summary>Leaves upwards for good.</summary>
    public void Leave() => animator.Play("Leave", Node.DestroyNow);

    /// <summary>Stands still with a blinking icon, invisible until it is faded in.</summary>
    public void Stay(string key, ToastIconType icon)
    {
        text.Key = key;
        Look(icon, "Stay");
        Node.Get<KeepOnTop>()!.Under = ModuleType.MT_Loading;
    }

    public void Fade(float alpha, float seconds)
    {
        Scene.Tweens.Stop(group);
        Scene.Tweens.Fade(group, alpha, seconds);
    }

    void Look(ToastIconType icon, string movement)
    {
        looks.Set(icon.ToString(), true);
        animator.Play(movement);
    }
}
