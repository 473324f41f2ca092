/*
 * Runs the page for firing, the control device, the gyro, touch pressure and vibration. OnCreate
 * registers for connections of the robot and of gamepads and then draws the page. Nearly all
 * changes end in RefreshUI, which reads the settings and the hardware again and decides which rows
 * are visible. Handlers therefore write the new value first and redraw afterwards.
 */
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Cockpit;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Frame.ControllerType;

namespace Wheelhouse.Settings;

/// <summary>The page on how the user drives and shoots.</summary>
public sealed partial class ViewSettingControl : SettingPage
{
    /// <summary>The control devices in the order of their selector.</summary>
    static readonly ControllerType[] devices = [CT_Touchscreen, CT_GamepPad, CT_MouseKeyboard, CT_BluetoothJoystick];

    [At(Rows + "WaterGunModeNode")] readonly FoldingRow mFiringRow = null!;
    [At(Rows + "WaterGunModeNode/TapToggle")] readonly SettingBinding mFiringMode = null!;
    [At(Rows + "WaterGunModeNode/SafeModeNode/SwitchButton")] readonly SettingBinding mSafeMode = null!;
    [At(Rows + "GyroNode/SwitchButton")] readonly SettingBinding mGyro = null!;
    [At(Rows + "ForceTouchNode/SwitchButton")] readonly SettingBinding mForceTouch = null!;
    [At(Rows + "HandheldVibrateNode/SwitchButton")] readonly SettingBinding mVibration = null!;
    [At(Rows + "ReticleTypeNode/TapToggle")] readonly SettingBinding mReticle = null!;
    [At(Rows + "ControllerNode/TapToggle")] readonly SettingBinding mController = null!;
    [At(Rows + "ReticleAdjustNode")] readonly Node mReticleAdjustNode = null!;
    [At(Rows + "GyroNode")] readonly Node mGyroNode = null!;
    [At(Rows + "GyroSensitivityNode")] readonly Node mGyroSensitivityNode = null!;
    [At(Rows + "ForceTouchNode")] readonly Node mForceTouchNode = null!;
    [At(Rows + "ForceTouchSensitivityNode")] readonly Node mForceTouchSensitivityNode = null!;
    [At(Rows + "HandheldVibrateNode")] readonly Node mHandheldVibrateNode = null!;

    /// <summary>
    /// Read from the stored setting at each use, so RefreshUI sees a new device as soon as
    /// OnControllerType has written it.
    /// </summary>
    static ControllerType mControltype => UserSettings.Controller.Value;

    /// <summary>What <see cref="GunWaterGunFireMode"/> was told last.</summary>
    public ZylWaterGunFireModeParamValue? mCurrentGunFireModeParamValue { get; private set; }

    /// <summary>Has the shape of a listener to the blaster's fire mode, which no robot reports yet.</summary>
    public void GunWaterGunFireMode(ZylWaterGunFireModeParamValue value)
    {
        Debuger.Log($"ViewSettingControl GunWaterGunFireMode:{value}");
        mCurrentGunFireModeParamValue = value;
        // A type outside the enum leaves the selector as it is. WaterGun selects position 1, any
        // other defined type position 0.
        if (Enum.IsDefined(value.type)) mFiringMode.ShowUnreported(value.type == ZylGunType.WaterGun ? 1 : 0);
    }

    public void OnGimbalReverseDefault() => RefreshUI();

    protected override void OnCreate()
    {
        this.Bus(CommonEventID.Event_RobotIsConnect, OnVyrmekConnection);
        this.Bus(CommonEventID.Event_GamePadIsConnect, OnGamePadConnect);
        // The stored values fill the page first; GetChassisParam asks only once there is a link.
        ShowChassisParam(StoredChassisParam());
        // Sent after both handlers are registered, so that a reply raised during this very call
        // would not be missed.
        EventMachine.SendEvent(CommonEventID.Event_GetRobotIsConnect);
        RefreshUI();
    }

    void OnVyrmekConnection()
    {
        // The event comes for a lost link too, and then there is nothing to ask.
        if (mControl.IsConnect) GetChassisParam();
    }

    void OnGamePadConnect()
    {
        Debuger.Log("ViewSettingControl OnGamePadConnect");
        RefreshUI();
    }

    void RefreshUI()
    {
        bool beads = SinglePlayerRules.FiresBeads, pressure = InputDevice.Instance!.FeelsPressure;
        mFiringMode.Show(beads ? 1 : 0);
        mFiringRow.SetOpen(beads);
        // While beads are fired this is skipped, so safe mode is not reported then either.
        if (!beads) mSafeMode.Refresh();
        mGyro.Refresh();
        mReticle.Refresh();
        mSpeedRow.Node.Active = IsRobotFree;
        mReticleAdjustNode.Active = IsRobotFree;   // its page revives the robot and gives it the rules for playing alone
        // The selector needs the position in devices, but the usage figures get the enum's own
        // number, so Show, which uses one value for both, won't do. A mouse and keyboard, for
        // example, select position 2. A device missing from the list would give -1.
        mController.ShowUnreported(Array.IndexOf(devices, mControltype));
        mController.Report((int)mControltype);
        ShowSensitivity();
        if (pressure) mForceTouch.Refresh();
        mVibration.Refresh();
        mForceTouchNode.Active = mForceTouchSensitivityNode.Active = pressure;
        mHandheldVibrateNode.Active = mControltype != CT_MouseKeyboard;
        ShowGyroRows();
    }

    void ShowGyroRows()
    {
        // Without a motion sensor both rows disappear, whatever the stored switch says.
        bool hasSensor = Outside.Current.Motion is not null;
        mGyroNode.Active = hasSensor && mControltype != CT_MouseKeyboard;
        mGyroSensitivityNode.Active = hasSensor && mGyro.Stored != 0;
    }

    void OnGunFireType(int position)
    {
        Debuger.Log($"OnGunFireType:{position}");
        // Position 0 takes effect at once. Any other position changes FiresBeads only if the
        // question's first callback runs; the second just redraws, which puts the selector back to
        // the unchanged value.
        if (position == 0) SetFiresBeads(false);
        else BeadsQuestion.Ask(() => SetFiresBeads(true), RefreshUI);
        UserSettings.SafeMode.Value = true;
    }

    void SetFiresBeads(bool beads)
    {
        SinglePlayerRules.FiresBeads = beads;
        RefreshUI();
    }

    void OnGyro(bool on)
    {
        // Must come before ShowGyroRows, which reads the stored value to decide on the sensitivity
        // row.
        mGyro.Store(on);
        ShowGyroRows();
    }

    void OnOpenReticleSettingView()
    {
        if (SimulatorLimits.Refuses(mControl)) return;
        if (mControl.IsConnect) Frame["ReticleSettingView"].Active = true;
        else RobotPrompts.TellNoRobot("setting_display_coordinate_desc_connect_tip");
    }

    void OnControllerType(int position)
    {
        // Translates the selector's position through devices, so 1 stores CT_GamepPad. A position
        // outside the list stores the enum's zero value instead of throwing.
        UserSettings.Controller.Value = devices.ElementAtOrDefault(position);
        RefreshUI();
    }

    void OnControlNodeMobile() => EventMachine.SendEvent(SettingEventID.ShowTutorialPanel, 1);

    void OnControlNodeGamePad() => EventMachine.SendEvent(SettingEventID.ShowTutorialPanel, 2);

    void OnControlNodePC() => EventMachine.SendEvent(SettingEventID.ShowTutorialPanel, 3);
}
