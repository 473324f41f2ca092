using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Settings;

/// <summary>
/// Ties the switch, selector or slider on its node to a stored setting, or to a value of the robot, and to its name in the usage figures.
/// Showing a value never runs the control's handler, so looking at a page changes nothing.
/// </summary>
public sealed class SettingBinding : Component
{
    /// <summary>Group and key of the stored setting, "Control/Gyro"; empty where the page supplies the value.</summary>
    public string Setting { get; set; } = "";

    /// <summary>The setting's name in the usage figures; empty for none.</summary>
    public string Item { get; set; } = "";

    /// <summary>The stored value; a switch counts 0 or 1.</summary>
    public int Stored => NumberOf(DataStore<SettingManager>.GetValue<object>(Keys));

    string[] Keys => Setting.Split('/');

    /// <summary>Shows the stored value and reports it.</summary>
    public void Refresh() => Show(Stored);

    /// <summary>Shows a value and reports it.</summary>
    public void Show(int value)
    {
        ShowUnreported(value);
        Report(value);
    }

    public void ShowUnreported(int value)
    {
        Node.Get<Toggle>()?.SetSilently(value != 0);
        Node.Get<TapToggle>()?.SetType(value);
        Node.Get<UICustomSlider>()?.SetValue(value);
    }

    /// <summary>Stores what the user has chosen and reports it. A template names it where nothing else is to be done.</summary>
    public void Store(object value)
    {
        if (value is float number) value = (int)number;   // from a slider; all those of settings move in whole numbers
        DataStore<SettingManager>.SetValue(value, Keys);
        Report(NumberOf(value));
    }

    public void Report(int value)
    {
        if (Item.Length > 0) SettingUsage.Value(Item, value);
    }

    /// <summary>Follows the setting, for which another page may have a control, too.</summary>
    protected override void OnCreate()
    {
        if (Setting.Length == 0) return;
        ShowUnreported(Stored);
        this.Watch(DataStore<SettingManager>.GetSettingData(Keys)!, value => ShowUnreported(NumberOf(value!)));
    }

    static int NumberOf(object value) => value is bool on ? Convert.ToInt32(on) : (int)value;
}
