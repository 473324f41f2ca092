using Engine;
using Wheelhouse.World;

namespace Wheelhouse.Frame;

/// <summary>How far the next page is, with a picture and a tip.</summary>
public sealed class ViewLoading : UIView
{
    [At(".")] readonly CanvasGroup group = null!;
    [At("Image")] readonly RobotStage stage = null!;
    [At("Slider")] readonly TickScale slider = null!;
    [At("Tip")] readonly CanvasGroup tip = null!;
    [At("Tip/TipContent")] readonly Text tipContent = null!;
    Tween? leaving;

    /// <summary>Once it is 1, the page fades out and closes.</summary>
    public float Progress
    {
        get;
        set
        {
            field = value;
            if (value >= 1) Leave();
        }
    }

    /// <summary>Begins anew when the page was about to leave.</summary>
    public void Begin()
    {
        leaving?.Stop();
        leaving = null;
        group.Alpha = 1;
        Progress = slider.Value = 0;
    }

    public void ShowTip(ModuleType module)
    {
        if (TipsOf(module) is not var (prefix, count))
        {
            Debuger.LogWarning($"ViewLoading: Not Supported ModuleType:{module}");
            return;
        }
        tipContent.Key = $"loading_tip_{prefix}_{Scene.Random.Next(count) + 1}";
        Scene.Tweens.Fade(tip, 1, 0.3f);
    }

    /// <summary>The robot is seen from one of four sides.</summary>
    protected override void OnCreate() => stage.View = StageView.Loading + Scene.Random.Next(4);

    protected override void OnUpdate(float seconds) =>
        slider.Value = float.Lerp(slider.Value, Progress, Math.Min(1, 10 * seconds));

    static (string Prefix, int Count)? TipsOf(ModuleType module) => module switch
    {
        ModuleType.MT_Menu or ModuleType.MT_LoginAndRegister or ModuleType.MT_Drama or ModuleType.MT_MediaLibrary
            or ModuleType.MT_FirmwareUpgrade or ModuleType.MT_FPVTool => ("default", 2),
        ModuleType.MT_SinglePlayer => ("single", 9),
        ModuleType.MT_Battle => ("battle", 2),
        ModuleType.MT_LAB => ("lab", 2),
        _ => null,
    };

    void Leave() => leaving ??= Scene.Tweens.Fade(group, 0, 0.5f).After(1).Then(static () => CommonEvents.CloseView(ModuleType.MT_Loading));
}
