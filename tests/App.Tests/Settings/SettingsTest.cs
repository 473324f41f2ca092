using App.Tests.Play;
using Engine;
using Wheelhouse.Frame;

namespace App.Tests.Settings;

/// <summary>The cockpit, with the ways of a user through the settings above it.</summary>
public abstract class SettingsTest : PlayTest
{
    /// <summary>Reports to the usage figures, as "item=value".</summary>
    protected List<string> Usage { get; } = [];

    protected SettingsTest() => EventMachine.Register(CommonEventID.Event_AnalyticEventWithDict,
        (string _, Dictionary<string, string> figures) => Usage.Add(string.Join('=', figures.Values)));

    protected static bool IsOpen => UIViewRoot.ViewIsExist(ModuleType.MT_Setting);

    /// <summary>The text of the prompt that stands; null without one.</summary>
    protected string? Prompt =>
        UIViewRoot.ViewIsExist(ModuleType.MT_InfoShow) ? Headless.Text("InfoShowNode/Card/Short/ContentText") : null;

    protected static T Stored<T>(string path) => SettingManager.GetValue<T>(path.Split('/'));

    protected static int Rule(string name) =>
        ConfigurationManager.GetValue<int>("SinglePlayerConfigurationData", "JudgeConfiguration", name, "value");

    /// <summary>Opens the settings unless they are, goes to a tab and on through some of its controls.</summary>
    protected void Open(string tab, params ReadOnlySpan<string> controls)
    {
        if (!IsOpen) CommonEvents.OpenView(ModuleType.MT_Setting);
        Headless.Run(2);
        Click($"ViewSetting/Tabs/{tab}");
        Choose(controls);
    }

    protected void Close() => Click("ViewSetting/Back");

    /// <summary>Scrolls to each control and clicks it.</summary>
    protected void Choose(params ReadOnlySpan<string> paths)
    {
        foreach (string path in paths)
        {
            Reveal(path);
            Click(path);
        }
    }

    /// <summary>Presses a slider where its knob stands at a value.</summary>
    protected void Slide(string path, float value)
    {
        var slider = Reveal(path).Get<Slider>()!;
        float way = slider.Node.Width - slider.Node["Knob"].Width;
        var place =
            System.Numerics.Vector2.Transform(new(way * ((value - slider.Min) / (slider.Max - slider.Min) - 0.5f), 0), slider.Node.World);
        Scene.Input.Pointer(InputState.Mouse, PointerPhase.Down, place);
        Scene.Input.Pointer(InputState.Mouse, PointerPhase.Up, place);
        Headless.Run(3);
    }

    /// <summary>What a switch, selector or slider shows, as a number.</summary>
    protected float Shows(string path) => Headless.Find(path) is var node && node.Get<Slider>() is { } slider ? slider.Value
        : node.Get<ToggleGroup>()?.Index ?? (node.Get<Toggle>()!.IsOn ? 1 : 0);

    /// <summary>Starts the program anew, and goes to the cockpit again.</summary>
    protected void Restart()
    {
        StartLinked();
        Toast.ToastAction = (text, _) => Toasts.Add(text);
        Enter();
    }

    protected void Hold(float seconds, params ReadOnlySpan<Key> keys)
    {
        foreach (var key in keys) Scene.Input.Press(key);
        Headless.Seconds(seconds);
        foreach (var key in keys) Scene.Input.Release(key);
    }

    Node Reveal(string path)
    {
        var node = Headless.Find(path);
        node.GetInParents<ScrollRect>()?.Show(node);
        Headless.Run();
        return node;
    }
}
