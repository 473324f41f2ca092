/*
 * Loads the settings at start, then polls keys each frame to read or change two sensitivities of
 * the controller selected at that moment. A changed value is written to the XML only when the
 * keypad's Enter goes down.
 */
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Tools.Samples;

/// <summary>Tries out the settings: 1 and 2 log a sensitivity, the keypad's 1 and 2 set it to 100, and its Enter saves.</summary>
public sealed class SettingTest1 : Component
{
    protected override void OnStart() => SettingManager.LoadSettingFormXML();

    protected override void OnUpdate(float seconds)
    {
        Handle(UserSettings.MoveFBSensitivity, Key.Alpha1, Key.Keypad1);
        Handle(UserSettings.MoveLRSensitivity, Key.Alpha2, Key.Keypad2);
        if (Scene.Input.WentDown(Key.KeypadEnter)) SettingManager.SaveSettingToXML();
    }

    void Handle(DeviceSetting sensitivity, Key show, Key set)
    {
        if (!Scene.Input.WentDown(show) && !Scene.Input.WentDown(set)) return;
        var setting = sensitivity[UserSettings.Controller.Value];
        // Setting wins if both keys go down in one frame, and nothing is logged then.
        if (Scene.Input.WentDown(set)) setting.Value = 100;
        else Debuger.Log($"Data : [{setting.Node.GetKey().Split('_')[^1]}]\tValue : {setting.Value}");
    }
}
