using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Cockpit;
using Wheelhouse.Frame;
using static Wheelhouse.Frame.ControllerType;

namespace Wheelhouse.Settings;

/// <summary>The page on how the user drives and shoots.</summary>
public sealed partial class ViewSettingControl : SettingPage
{
    /// <summary>In the order of the selector.</summary>
    static readonly ControllerType[] devices = [CT_Touchscreen, CT_GamepPad, CT_MouseKeyboard, CT_BluetoothJoystick];

    [At(Rows + "WaterGunModeNode")] readonly FoldingRow firingRow = null!;
    [At(Rows + "WaterGunModeNode/TapToggle")] readonly SettingBinding firingMode = null!;
    [At(Rows + "WaterGunModeNode/SafeModeNode/SwitchButton")] readonly SettingBinding safeMode = null!;
    [At(Rows + "GyroNode/SwitchButton")] readonly SettingBinding gyro = null!;
    [At(Rows + "GyroSensitivityNode/Slider")] readonly SettingBinding gyroSensitivity = null!;
    [At(Rows + "ForceTouchNode/SwitchButton")] readonly SettingBinding forceTouch = null!;
    [At(Rows + "ForceTouchSensitivityNode/Slider")] readonly SettingBinding forceTouchSensitivity = null!;
    [At(Rows + "HandheldVibrateNode/SwitchButton")] readonly SettingBinding vibration = null!;
    [At(Rows + "ReticleTypeNode/TapToggle")] readonly SettingBinding reticle = null!;
    [At(Rows + "ControllerNode/TapToggle")] readonly SettingBinding controller = null!;
    [At(Rows + "GyroNode")] readonly Node mGyroNode = null!;
    [At(Rows + "GyroSensitivityNode")] readonly Node mGyroSensitivityNode = null!;
    [At(Rows + "ForceTouchNode")] readonly Node mForceTouchNode = null!;
    [At(Rows + "ForceTouchSensitivityNode")] readonly Node mForceTouchSensitivityNode = null!;
    [At(Rows + "HandheldVibrateNode")] readonly Node mHandheldVibrateNode = null!;

    static ControllerType mControltype => SystemSetting.Controller;

    /// <summary>What <see cref="GunWaterGunFireMode"/> was told last.</summary>
    public ZylWaterGunFireModeParamValue? mCurrentGunFireModeParamValue { get; private set; }

    /// <summary>Has the shape of a listener to the blaster's fire mode, which no robot reports yet.</summary>
    public void GunWaterGunFireMode(ZylWaterGunFireModeParamValue value)
    {
        Debuger.Log($"ViewSettingControl GunWaterGunFireMode:{value}");
        mCurrentGunFireModeParamValue = value;
        if (Enum.IsDefined(value.type)) firingMode.ShowUnreported(value.type == ZylGunType.WaterGun ? 1 : 0);
    }

    public void OnGimbalReverseDefault() => RefreshUI();

    protected override void OnCreate()
    {
        this.Bus(CommonEventID.Event_RobotIsConnect, OnVyrmekConnection);
        this.Bus(CommonEventID.Event_GamePadIsConnect, OnGamePadConnect);
        ShowChassisParam(StoredChassisParam());
        EventMachine.SendEvent(CommonEventID.Event_GetRobotIsConnect);
        RefreshUI();
    }

    void OnVyrmekConnection()
    {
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
        firingMode.Show(beads ? 1 : 0);
        firingRow.SetOpen(beads);
        if (!beads) safeMode.Refresh();
        gyro.Refresh();
        reticle.Refresh();
        speedRow.Node.Active = IsRobotFree;
        controller.ShowUnreported(Array.IndexOf(devices, mControltype));
        controller.Report((int)mControltype);
        ShowSensitivity();
        if (pressure) forceTouch.Refresh();
        vibration.Refresh();
        mForceTouchNode.Active = mForceTouchSensitivityNode.Active = pressure;
        mHandheldVibrateNode.Active = mControltype != CT_MouseKeyboard;
        ShowGyroRows();
    }

    void ShowGyroRows()
    {
        bool hasSensor = Outside.Current.Motion is not null;
        mGyroNode.Active = hasSensor && mControltype != CT_MouseKeyboard;
        mGyroSensitivityNode.Active = hasSensor && gyro.Stored != 0;
    }

    void OnGunFireType(int position)
    {
        Debuger.Log($"OnGunFireType:{position}");
        if (position == 0) SetFiresBeads(false);
        else BeadsQuestion.Ask(() => SetFiresBeads(true), RefreshUI);
        SettingManager.SetValue(true, "Control", "SafeMode");
    }

    void SetFiresBeads(bool beads)
    {
        SinglePlayerRules.FiresBeads = beads;
        RefreshUI();
    }

    void OnGunFireSafeMode(bool on) => safeMode.Store(on);

    void OnGyro(bool on)
    {
        gyro.Store(on);
        ShowGyroRows();
    }

    void OnGyroSensitivity(float value) => gyroSensitivity.Store((int)value);

    void OnForceTouch(bool on) => forceTouch.Store(on);

    void OnForceTouchSensitivity(float value) => forceTouchSensitivity.Store((int)value);

    void OnHandheldVibrate(bool on) => vibration.Store(on);

    void OnReticleType(ReticleType type) => reticle.Store((int)type);

    void OnOpenReticleSettingView()
    {
        if (mControl.IsConnect) Frame["ReticleSettingView"].Active = true;
        else Prompts.TellNoRobot("setting_display_coordinate_desc_connect_tip");
    }

    void OnControllerType(int position)
    {
        SystemSetting.Controller = devices.ElementAtOrDefault(position);
        RefreshUI();
    }

    void OnControlNodeMobile() => EventMachine.SendEvent(SettingEventID.ShowTutorialPanel, 1);

    void OnControlNodeGamePad() => EventMachine.SendEvent(SettingEventID.ShowTutorialPanel, 2);

    void OnControlNodePC() => EventMachine.SendEvent(SettingEventID.ShowTutorialPanel, 3);
}
