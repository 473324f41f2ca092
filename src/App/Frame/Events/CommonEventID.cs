namespace Wheelhouse.Frame;

/// <summary>The events of the whole application, with the values they carry where this is settled for all.</summary>
public enum CommonEventID
{
    Event_Common,
    Event_Robot,
    Event_GetRobotVideo,
    Event_SetRobotCameraMode,

    /// <summary>[int armour, int damage, ...]</summary>
    Event_RobotBeHited,

    /// <summary>[int]: shots a second</summary>
    Event_RobotFire,

    /// <summary>[bool connected]</summary>
    Event_RobotIsConnect,

    /// <summary>[bool]: whether the robot has a gamepad</summary>
    Event_GamePadIsConnect,

    /// <summary>Asks for <see cref="Event_RobotIsConnect"/>, which comes before this one returns.</summary>
    Event_GetRobotIsConnect,
    Event_SignalQuality,

    /// <summary>[int]: 100 shows the whole picture</summary>
    Event_RobotCameraDigitalZoom,
    Event_RobotInfraredRay,
    Event_RobotTrackingAutoLock,
    Event_RobotDigitalZoomFator,

    /// <summary>[int player, int skill, <see cref="Bridge.ZylAbilitiesSendDevice"/>]</summary>
    Event_RobotInfraredRayHited,
    Event_RobotInterference,

    /// <summary>[<see cref="Bridge.ZylScratchState"/>, string program, string block, ...]</summary>
    Event_RobotCustomSkill,
    Event_RobotTrackingRect,

    /// <summary>[Vector2]</summary>
    Event_RobotLaserPosition,
    Event_RobotTakePhoto,
    Event_RobotVoice,
    Event_RobotRecordVideo,
    Event_RecordVideoTimeUpdate,
    Event_FetchThumbnailSuceed,

    /// <summary>[bool]</summary>
    Event_RobotClawConnect,
    Event_RobotDeviceCfg,
    Event_RobotInfraredRaySkillCD,
    Event_RobotOverheatCoolDown,

    /// <summary>[float health, float full health]</summary>
    Event_RobotHPChange,
    Event_RobotCatchMarker,
    Event_RobotSDCardExist,
    Event_RobotSDCardHasError,
    Event_RobotSDCardAvailablePhotoCount,
    Event_RobotSDCardAvailableRecordingTimeInSeconds,

    /// <summary>[bool lock]; locks are counted, the last one removed frees the controls.</summary>
    Event_RobotLockControl,

    /// <summary>[bool entered]</summary>
    Event_RobotEnterFPV,

    /// <summary>[bool lock], counted</summary>
    Event_RobotLockHP,

    /// <summary>[bool lock], counted</summary>
    Event_RobotLockGun,

    /// <summary>[bool down], like the other buttons of the robot's gamepad up to <see cref="Event_GamePadFn"/></summary>
    Event_GamePadMouseLeftButton,
    Event_GamePadMouseRightButton,
    Event_GamePadC1,
    Event_GamePadC2,
    Event_GamePadFire,
    Event_GamePadFn,
    Event_MessageCenterBlackList,
    Event_ResetTutorial,
    Event_PrivicayRequest,
    Event_CheckHasQuestionnaire,
    Event_TryShowQuestionnairePanel,
    Event_CheckFunctionVersionIsVaild,

    Event_Logic = 1000,

    /// <summary>A user has signed in.</summary>
    Event_Logic_LoginSucess,
    Event_Logic_Logout,

    /// <summary>The sign-in was refused and is forgotten.</summary>
    Event_Logic_TokenInvalid,

    /// <summary>[bool]: true enters the first-run setup, false returns to the menu</summary>
    Event_Logic_Guidance,

    /// <summary>The scene of the setup has loaded.</summary>
    Event_Logic_EnterGuidance,

    /// <summary>[bool]: true enters the firmware upgrade, false returns to the menu</summary>
    Event_Logic_FirmwareUpgrade,

    /// <summary>Robot and application don't fit together.</summary>
    Event_Logic_VersionComparison,

    /// <summary>[bool]: whether a module is open</summary>
    Event_Logic_VersionComparisonInfoShow,

    /// <summary>The scene of the upgrade has loaded.</summary>
    Event_Logic_EnterFirmwareUpgrade,

    /// <summary>Leaves the module for the menu.</summary>
    Event_Logic_EnterMenu,

    /// <summary>[<see cref="ModuleType"/>]</summary>
    Event_Logic_EnterModule,
    Event_Logic_WebViewHide,

    /// <summary>[string]: the class of the state that was entered</summary>
    Event_Logic_StateEnter,

    Event_UI = 2000,

    /// <summary>See <see cref="CommonEvents.OpenView"/>.</summary>
    Event_UIView_Open,

    /// <summary>See <see cref="CommonEvents.CloseView"/>.</summary>
    Event_UIView_Close,

    /// <summary>[float progress], or [-1f, <see cref="ModuleType"/>] for a tip about that module</summary>
    Event_UIView_Loading,

    /// <summary>[<see cref="PromptType"/>, ..., int id]: fills the prompt of that id; see <see cref="InfoShow"/></summary>
    Event_UIView_InfoShow,

    /// <summary>[<see cref="ToastEntity"/>]</summary>
    Event_UIView_Toast,

    /// <summary>[string text]; without one the spinner is invisible</summary>
    Event_UIView_Watting,
    Event_UIView_Drawrect,
    Event_UIView_Pointrect,
    Event_UIFPVTools_Type,
    Event_UIView_MarkerDebugrect,
    Event_UIView_DrawMarkerRect,
    Event_UIView_DrawRectFinish,
    Event_UIView_DeviceRequestUpgrade,

    Event_Effect = 3000,

    /// <summary>[bool]: noise over the video</summary>
    Event_Effect_FPVFnuzzy,

    /// <summary>[bool]: true when the application went to the background, false when it came back</summary>
    EventID_InBackground,

    /// <summary>[string]: the name of the network that this device is in now</summary>
    EventID_WifiSSIDChange,
    Event_ModuleTutorial,
    Event_Guidance,
    Event_ReticleTypeChange,

    /// <summary>See <see cref="CommonEvents.GuidanceStep"/>.</summary>
    Event_GuidanceStep,

    /// <summary>[int]: the first of the robot's exceptions</summary>
    Event_Exception = 3009,

    /// <summary>[string event, ...]: what follows depends on the event</summary>
    Event_Analytic,

    /// <summary>[string event, its attributes by name]</summary>
    Event_AnalyticEventWithDict,

    /// <summary>[true, string event] when it begins, [false, string event, its attributes by name] when it ends</summary>
    Event_AnalyticEventBeginOrEnd,
}
