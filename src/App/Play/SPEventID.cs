namespace Wheelhouse.Play;

/// <summary>What the single-player module and its page tell each other. "UI" events ask the module for something.</summary>
public enum SPEventID
{
    /// <summary>The module is about to send the rules.</summary>
    Event_StateReady = 1,

    /// <summary>The robot can be driven from now on.</summary>
    Event_StatePlay,

    /// <summary>[bool fire]</summary>
    Event_UIControl,

    /// <summary>[float]: the stick value by which the robot comes closer to whom it follows</summary>
    Event_UIVisionDistance,

    /// <summary>The user leaves the cockpit for the menu.</summary>
    Event_UIEnd,

    /// <summary>The player wants the robot back in the game.</summary>
    Event_RobotRevied,
    Event_RobotUpdateCustomSkill,

    /// <summary>The robot has lost whom it was to follow.</summary>
    Event_RobotPickUpTrackingTargetFaile,

    /// <summary>[int]: 1 when hits cost health</summary>
    Event_BloodEnable,

    /// <summary>[bool]: the setting of that name</summary>
    Event_AssistedDrivingEnable,

    /// <summary>[int]: 1 looks for people, 2 has one to choose, 3 follows</summary>
    Event_RobotAutoFollowStateChange,

    /// <summary>[int buff, bool begins, int sender]</summary>
    Event_RobotBuff,
    Event_CloseAutoFollow,

    /// <summary>[int]: from where the simulated robot is seen, a <see cref="Control.CameraMode"/></summary>
    Event_UI2RobotCameraMode,

    /// <summary>[bool start, Action&lt;bool&gt; answer]</summary>
    Event_UI2RobotCustomSkill,

    /// <summary>[int]: 100 shows the whole picture, 400 a quarter of its width</summary>
    Event_UI2RobotCameraDigitalZoom,

    /// <summary>[bool]: whether the blaster is safe</summary>
    Event_UI2ManualSafety,

    /// <summary>[bool open]</summary>
    Event_UI2AutoFollow,

    /// <summary>[bool]: whether the robot has to stand still</summary>
    Event_UI2Pause,
    Event_StartCustomSkillReturn,
    Event_UIStopCustomSkill,
    Event_CustomSkillState,

    /// <summary>[float claw, float height], each way from -1 to 1</summary>
    Event_UI2RobotControlClaw,
}
