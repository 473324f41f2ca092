namespace Wheelhouse.Frame;

/// <summary>
/// The screens and modules. What follows "MT_" also names the view's template, as in "ViewMenu",
/// and the system that runs a module, as in "SystemBattle".
/// </summary>
public enum ModuleType
{
    MT_Logo,
    MT_Menu,
    MT_Loading,
    MT_InfoShow,
    MT_Setting,
    MT_Waitting,
    MT_QXConnection,
    MT_LoginAndRegister,
    MT_Account,
    MT_Drama,
    MT_MessageCenter,
    MT_Toast,
    MT_MediaLibrary,
    MT_FirmwareUpgrade = 14,
    MT_FPVTool,
    MT_GamePadStatus,
    MT_MotorAddress,
    MT_FeedBack,
    MT_ArmorAddress,
    MT_Guidance,
    MT_GimbalChassisCalibrate,
    MT_Bulletin,
    MT_Tutorial,
    MT_Support,
    MT_Questionnaire,

    MT_SinglePlayer = 100,
    MT_Battle,
    MT_LAB,
}
