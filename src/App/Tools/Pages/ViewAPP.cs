/*
 * Shows what is in force when the page is created, then passes each change straight to its owner:
 * ToolOverlays, GlobeValue, Languages or the window. The page keeps no copy of these values, so a
 * page created later starts from the owners again.
 */
using System.Globalization;
using Engine;
using Wheelhouse.Frame;
using Wheelhouse.Maintenance;

namespace Wheelhouse.Tools;

/// <summary>Switches of the whole application. They last until it ends; only the language is stored.</summary>
public sealed class ViewAPP : UITool
{
    Node _Obj => Row(nameof(ExceptionTest));

    public override string GetName() => "APP";

    protected override void OnCreate()
    {
        In<Toggle>("DebugInfoSwitchNode").SetSilently(ToolOverlays.Find<ViewDebugInfo>() is not null);
        In<Toggle>("OscilloscopeSwitchNode").SetSilently(ToolOverlays.Find<ViewOscilloscope>() is not null);
        In<Toggle>("SimulatorSwitchNode").SetSilently(GlobeValue.IsSimulator);
        In<Toggle>("i18nTestSwitchNode").SetSilently(Languages.i18nDebug);
        In<Slider>("FPSSliderNode").SetSilently(Scene.Platform.Window?.FrameRate ?? 60);
        In<InputField>("BattleVersion").SetSilently(GlobeValue.BattleVersion.ToString(CultureInfo.InvariantCulture));
    }

    void OnSwitchDebugInfoView(bool on) => ToolOverlays.Switch<ViewDebugInfo>(on);
    void OscilloscopeSwitchView(bool on) => ToolOverlays.Switch<ViewOscilloscope>(on);
    void IsSimulator(bool on) => GlobeValue.IsSimulator = on;
    void Isi18nTest(bool on) => Languages.i18nDebug = on;
    /// <summary>
    /// The fraction is cut off, so 59.9 becomes 59. Without a window nothing happens.
    /// </summary>
    void OnChangeApplationFPS(float rate) => Scene.Platform.Window?.FrameRate = (int)rate;

    void OnBattleVersion()
    {
        // An empty field leaves the version as it is, without a message.
        if (In<InputField>("BattleVersion").Value is not { Length: > 0 } text) return;
        // "abc" ends in a FormatException and "3000000000" in an OverflowException; both are
        // logged, keep the old version and skip the message of success.
        try { GlobeValue.BattleVersion = int.Parse(text, CultureInfo.InvariantCulture); }
        catch (Exception error) when (error is FormatException or OverflowException)
        {
            Debuger.LogError($"Exception:{error.Message}");
            return;
        }
        Toast.MakeMessage("设置多机对战版本匹配号成功", ToastSheme.Sucess);
    }

    /// <summary>Asks for the language. Other prompts lie beneath the tools; this one is taken into them.</summary>
    void OnChangeLanguage()
    {
        LanguageChoice.Ask();
        // Relies on the prompt just asked for being the last child of the layer, so nothing may
        // open another prompt between these two lines.
        InfoShow.Layer!.Children[^1].SetParent(Node.GetInParents<ViewInnerTools>()!.Node);
        if (InfoShow.Layer.Children.Count == 0) InfoShow.ClosePrompt();   // or pages that hide under a prompt would stay hidden
    }

    void OnClickDeletCache()
    {
        if (SystemManager.FindSystem<SystemFirmwareUpgrade>()?.DeleteCaches() == false)
            Toast.MakeMessage("The firmware is in use", ToastSheme.Warning);
        else Toast.MakeMessage("The firmware caches are deleted", ToastSheme.Sucess);
    }

    /// <summary>
    /// Showing the row starts its ExceptionTest, which throws then. A second press finds the row
    /// already active and throws nothing.
    /// </summary>
    void OnExceptionTest() => _Obj.Active = true;
}
