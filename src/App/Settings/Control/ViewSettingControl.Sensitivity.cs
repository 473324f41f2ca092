/*
 * Shows and changes the sensitivities and their mode, which are stored for each control device.
 * ShowSensitivity reads the stored mode and from it sets the selector, the height of the folding
 * row and the sliders. A change of mode stores it and puts each axis's own value or the plain one
 * in force, while the slider handlers hand their value to Customise of their axis.
 */
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Settings;

/// <summary>The sensitivities of the chosen control device.</summary>
public sealed partial class ViewSettingControl
{
    /// <summary>The percentage that all four sensitivities have in the default mode.</summary>
    const int PlainSensitivity = 50;

    /// <summary>The height of the open row of sensitivities, and of its part about driving.</summary>
    const float OpenHeight = 688, DrivingHeight = 216;

    [At(Rows + "SensitivityNode")] readonly FoldingRow mSensitivityRow = null!;
    [At(Rows + "SensitivityNode/TapToggle")] readonly SettingBinding mSensitivityMode = null!;
    [At(Rows + "SensitivityNode/MoveNode")] readonly Node mSensitivities = null!;

    static UserSetting<int> ModeSetting => UserSettings.SensitivityMode[mControltype];

    void ShowSensitivity()
    {
        int mode = ModeSetting.Value;
        mSensitivityMode.Show(mode);
        bool touch = mControltype == ControllerType.CT_Touchscreen, keys = mControltype == ControllerType.CT_MouseKeyboard;
        mSensitivities["MoveFBNode"].Active = touch;   // sticks are sent as they stand
        mSensitivities["MoveLRNode"].Active = touch;
        mSensitivities["KeysNote"].Active = keys;
        // For a gamepad the part about driving is hidden, so the row opens to 688 - 216 = 472. The
        // height must be set before SetOpen, which draws with it.
        mSensitivityRow.OpenHeight = touch || keys ? OpenHeight : OpenHeight - DrivingHeight;
        mSensitivityRow.SetOpen(mode == 1, animated: false);
        ShowSensitivitySliders();
    }

    void ShowSensitivitySliders()
    {
        foreach (var axis in SensitivityAxis.All)
            mSensitivities.Get<UICustomSlider>($"{axis.Row}/Slider").SetValue(axis.InForce(mControltype));
    }

    void OnSensitivityMode(int mode)
    {
        bool custom = mode == 1;
        ModeSetting.Value = mode;
        foreach (var axis in SensitivityAxis.All) axis.PutInForce(mControltype, custom ? axis.Custom(mControltype) : PlainSensitivity);
        // On a change to the default mode the sliders keep their positions while the row folds
        // away.
        if (custom) ShowSensitivitySliders();
        mSensitivityRow.SetOpen(custom);
    }

    void OnMoveFrontBackSensitivity(float value) => SensitivityAxis.FrontBack.Customise(mControltype, (int)value);

    void OnMoveLeftRightSensitivity(float value) => SensitivityAxis.LeftRight.Customise(mControltype, (int)value);

    void OnGimbalYawSensitivity(float value) => SensitivityAxis.Yaw.Customise(mControltype, (int)value);

    void OnGimbalPitchSensitivity(float value) => SensitivityAxis.Pitch.Customise(mControltype, (int)value);

    void OnSensitivityDefault()
    {
        // Each axis gets a default of its own here, not PlainSensitivity.
        foreach (var axis in SensitivityAxis.All) axis.Customise(mControltype, axis.Default);
        RefreshUI();
    }
}
