/*
 * Brings up the program's long-lived components and systems, then picks the first state the user
 * sees. Arrive opens the logo, runs the steps in order, waits, warns if the data folder can't be
 * written, and lets the account finish restoring. It then changes to the menu or the sign-in.
 * Leaving the state closes the logo, and the base class sets the loading bar to 0.12 unless the
 * program is ending.
 */
using Engine;
using Wheelhouse.Accounts;
using Wheelhouse.Bridge;
using Wheelhouse.Connection;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.Lab.Store;
using Wheelhouse.Maintenance;
using Wheelhouse.News;
using Wheelhouse.Services;
using Wheelhouse.Settings;

namespace Wheelhouse.Shell;

/// <summary>Starts everything that lives as long as the program.</summary>
sealed class StateInitialize() : ApplicationState(progress: 0.12f)
{
    /// <summary>
    /// The steps of the start in their order, each given the root's node. A step that fails is reported and keeps no other from its work.
    /// </summary>
    static readonly Action<Node>[] steps =
    [
        root => root.Scene.Work(static () => Files.DeleteUnfinished(Common.GetPersistentDataPath)),
        _ => FilesHelper.FilesCopy(),
        _ => FilesHelper.CopyFileToDataPath("FileList.txt"),
        _ => FilesHelper.CopyFileToDataPath("webviewcopyfiles.txt"),

        root => root.Add<LumadexManager>(),
        _ => AccountManager.Instance.InitAccount(),

        root => root.Add<ZylDeviceBridge>(),
        root => root.Add<ZylCommandController>(),
        root => root.Add<ZylVideoController>(),
        root => root.Add<ZylControllerManager>(),
        _ => ReadNotchHeight(),
        root => root.Add<ZylAudioController>(),
        root => root.Add<ZylConnectionController>(),
        root => root.Add<ZylBulletinManager>(),
        _ => Application.Current.Part<ZylCountryCodeManager>(),
        root => root.AddChild("Control"),
        root => root["Control"].Add<RealController>(),
        root => root["Control"].Add<UnRealController>(),
        root => root.Add<ZylSubscribeController>(),
        root => root.Add<ZylDspReceiveController>(),

        _ => SystemManager.StartSystem<SystemQXConnection>(),
        _ => SystemManager.StartSystem<SystemMessageCenter>(),
        _ => SystemManager.StartSystem<SystemQuestionnaire>(),
        _ => SystemManager.StartSystem<SystemCountryCode>(),
        _ => SystemManager.StartSystem<SystemUploadDsp>(),
        _ => SystemManager.StartSystem<SystemGuidance>(),
        _ => SystemManager.StartSystem<SystemMotorAddress>(),
        _ => SystemManager.StartSystem<SystemFirmwareUpgrade>(),
        _ => SystemManager.StartSystem<SystemSetting>(),   // loads settings, rules and texts
        _ => SystemManager.StartSystem<SystemGamePadStatus>(),
        _ => SystemManager.StartSystem<SystemTutorial>(),
        _ => SystemManager.StartSystem<SystemVersionComparison>(),

        _ => DevicePaltform.SetAPPQuality(UserSettings.APPQuatily.Value),
        _ => SendEnter<StateInitialize>(),
        root => root.Add<AnalyticManager>(),
        root => root.Add<CrashReportTool>(),
    ];

    public override void Exit()
    {
        CommonEvents.CloseView(ModuleType.MT_Logo);
        base.Exit();
    }

    /// <summary>
    /// Reads ZylControllerManager.Instance, so its place among the steps has to stay behind the one
    /// that adds that component.
    /// </summary>
    static void ReadNotchHeight()
    {
        GlobeValue.NotchHeight = ZylControllerManager.Instance.GetNativeController().GetNotchHeight();
        Debuger.Log($"UIVIewRoot----->NotchHeight:{GlobeValue.NotchHeight}");
    }

    protected override IEnumerator<Wait> Arrive()
    {
        CommonEvents.OpenView(ModuleType.MT_Logo);
        // All steps run in one go, with no frame between them. Their order matters where one
        // builds on another: "Control" is added as a child before RealController and
        // UnRealController are added to it.
        foreach (var step in steps) Root.Scene.Try(Root.Node, step);
        yield return Wait.Seconds(1);
        // Tested after the steps because the prompt needs texts, which the SystemSetting step
        // loads.
        if (!DataFolder.CanBeWritten())
        {
            InfoShow.ShowPrompt(Languages.GetTextByKey("data_folder_readonly_text").Replace("{0}", Application.Current.Folder),
                title: Languages.GetTextByKey("data_folder_readonly_title"));
            // Holds the start until the user has closed the prompt; otherwise the change of state
            // below would come while it is still open.
            yield return Wait.Until(static () => !UIViewRoot.ViewIsExist(ModuleType.MT_InfoShow));
        }
        while (AccountManager.Instance.IsRestoring) yield return Wait.Frame;
        // Asked only once restoring is over, since isLogin decides the way. If the state is left
        // earlier, Exit stops this task and the change is not made from here.
        Root.ChangeState(AccountManager.Instance.isLogin ? LogicState.State.GS_Menu : LogicState.State.GS_LoginAndRegister);
    }
}
