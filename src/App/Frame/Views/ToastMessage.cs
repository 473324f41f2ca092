using Engine;

namespace Wheelhouse.Frame;

/// <summary>One toast on the screen. It hangs higher while there is a card below it.</summary>
public sealed class ToastMessage : Component
{
    [At(".")] readonly CanvasGroup group = null!;
    [At(".")] readonly Animator animator = null!;
    [At(".")] readonly States looks = null!;
    [At("Pill/Text")] readonly Text text = null!;
    [At("Pill/Text")] readonly Fit size = null!;

    /// <summary>Comes up from below.</summary>
    public void Rise(string content, ToastIconType icon)
    {
        text.Value = content;
        MakeRoom();
        Look(icon, "Rise");
        Node.Get<KeepOnTop>()!.Foremost = true;
    }

    /// <summary>Leaves upwards for good.</summary>
    public void Leave() => animator.Play("Leave", Node.DestroyNow);

    /// <summary>Stands still with a blinking icon, invisible until it is faded in.</summary>
    public void Stay(string key, ToastIconType icon)
    {
        text.Key = key;
        text.Node.Add<TextLanguages>().SetChangeCallback(MakeRoom);
        Look(icon, "Stay");
        Node.Get<KeepOnTop>()!.Under = ModuleType.MT_Loading;
    }

    public void Fade(float alpha, float seconds)
    {
        Scene.Tweens.Stop(group);
        Scene.Tweens.Fade(group, alpha, seconds);
    }

    protected override void OnCreate() => looks.Set("high", ToastGuard.IsCard);

    protected override void OnUpdate(float seconds) => looks.Set("high", ToastGuard.IsCard);

    void Look(ToastIconType icon, string movement)
    {
        looks.Set(icon.ToString(), true);
        animator.Play(movement);
    }

    /// <summary>More than one line hangs higher, clear of what lies below.</summary>
    void MakeRoom() => looks.Set("long", text.WantedWidth > size.MaxWidth);
}
