/*
 * Opens the menu page, sends it the program's version, switches the robot's movement control off
 * and asks for the device configuration. The answer arrives over the bus in OnGetDeviceCfgFinish,
 * which turns it into the firmware text that ViewMenu shows. StateMenu starts this system on entry
 * and stops it on exit; stop disposes the subscriptions that start made, so start has to run
 * first.
 */
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;

namespace Wheelhouse.Shell;

/// <summary>Opens the main menu, puts the robot to rest and finds out what firmware it has.</summary>
public sealed class SystemMenu : ISystem
{
    /// <summary>Enough for a page on which little moves.</summary>
    const int FrameRate = 30;

    /// <summary>Shown while a connected robot has not said its version.</summary>
    public const string UnknownVersion = "00.00.00";

    const string NoRobot = "N/A";

    IControl mController = null!;
    Subscriptions mSubscriptions = null!;

    public void start()
    {
        Loading.SetTipInfo(ModuleType.MT_Menu);
        CommonEvents.OpenView(ModuleType.MT_Menu);
        Application.Current.Scene.Platform.Window?.FrameRate = FrameRate;
        EventMachine.SendEvent(MenuEventID.Event_UpdateVersion, Application.Version);

        mController = ControllerFactory.Current;
        mController.SendCurrState(ZylAppPage.Main, ZylAppScene.Normal);
        var functions = new ZylFunctionEnableParamValue();
        functions.SetFunctionEnable(ZylQxEnableFunctionType.MovementControl, false);
        mController.SendVyrmekSystemFunctionEnable(functions);

        // Listening begins before the request below goes out, so an answer sent during that very
        // call is still heard.
        mSubscriptions = new(mController);
        mSubscriptions.Bus(FUEventID.Event_GetDeviceCfgFinish, OnGetDeviceCfgFinish);
        EventMachine.SendEvent(FUEventID.Event_GetDeviceCfg);
        EventMachine.SendEvent(CommonEventID.Event_TryShowQuestionnairePanel);
    }

    public void stop()
    {
        CommonEvents.CloseView(ModuleType.MT_Menu);
        mSubscriptions.Dispose();
    }

    void OnGetDeviceCfgFinish(CheckingState state, string? reported)
    {
        // Stands unless the check succeeds: "00.00.00" with a robot connected, "N/A" without.
        // ViewMenu hides its firmware node for the first only.
        string version = mController.IsConnect ? UnknownVersion : NoRobot;
        if (state == CheckingState.CheckSuccece)
        {
            version = reported!;
            ZylPlayerPrefs.SetString(Common.FirmwareVersionKey, version);
        }
        EventMachine.SendEvent(MenuEventID.Event_UpdateFirmVersion, version);
    }
}
