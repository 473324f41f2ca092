using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Tools.Samples;

/// <summary>Tries out the settings: 1 and 2 log a sensitivity, the keypad's 1 and 2 set it to 100, and its Enter saves.</summary>
public sealed class SettingTest1 : Component
{
    protected override void OnStart() => SettingManager.LoadSettingFormXML();

    protected override void OnUpdate(float seconds)
    {
        Handle("MoveFBSensitivity", Key.Alpha1, Key.Keypad1);
        Handle("MoveLRSensitivity", Key.Alpha2, Key.Keypad2);
        if (Scene.Input.WentDown(Key.KeypadEnter)) SettingManager.SaveSettingToXML();
    }

    void Handle(string sensitivity, Key show, Key set)
    {
        if (!Scene.Input.WentDown(show) && !Scene.Input.WentDown(set)) return;
        string key = $"{sensitivity}{SettingManager.GetValue<int>("Control", "Controller")}";
        if (Scene.Input.WentDown(set)) SettingManager.SetValue(100, "Control", key);
        else Debuger.Log($"Data : [{key}]\tValue : {SettingManager.GetValue<int>("Control", key)}");
    }
}
