/*
 * Maps the path of a page's message to the method that handles it. RelayMessage looks the path up
 * and runs the handler inside TryWrite, so that a failed write is answered with an error; an
 * unknown or null path has no handler. Afterwards the message goes on to the controller's
 * abstraction, whether or not a handler took it. The empty handlers keep a page silent on actions
 * that its controller doesn't override. Matching is case-sensitive: "gohome" is found, "goHome" is
 * not.
 */
namespace Wheelhouse.Lab.Web;

/// <summary>Which handler takes which message.</summary>
public abstract partial class BaseWebViewController
{
    /// <summary>The handler of a message; null for one that is only repeated on the bus.</summary>
    Action<VirtualWebMessage>? HandlerOf(string? path) => path switch
    {
        "runBlock" => OnRunBlock,
        "stopBlock" => OnStopBlock,
        "getCarStatus" => OnGetCarStatus,
        "saveDsp" => OnSaveDsp,
        "goMenu" => OnGoMenu,
        "getScratchListData" => OnGetScratchListData,
        "getPythonListData" => OnGetPythonListData,
        "setProgramType" => OnSetProgramType,
        "shareProgram" => OnShareProgram,
        "deleteProgram" => OnDeleteProgram,
        "getProgramContent" => OnGetProgramContent,
        "renameProgram" => OnRenameProgram,
        "getRawDspContent" => OnGetRawDspContent,
        "downloadDsp" => OnGetDspUrl,
        "getDeviceFirmwareVersion" => OnGetDeviceFirmwareVersion,
        "saveGuideXml" => OnSaveGuide,
        "loadGuideXml" => OnLoadGuide,
        "goGuideMenu" => OnGoGuideMenu,
        "saveFinishedGuideXml" => OnSaveFinishedGuideXml,
        "getSystemInfo" => OnGetSystemInfo,
        "gohome" => OnGoHome,

        "unsaved" => OnUnsaved,
        "dspIntoLab" => OnDspIntoLab,
        "playAudio" => OnPlayAudio,
        "getLang" => OnGetLanguage,
        "getNotchHeight" => OnGetNotchHeight,
        "resetNoviceGuide" => OnResetNoviceGuide,
        "resetNoviceProgram" => OnResetNoviceProgram,
        "getPassport" => OnGetToken,
        "runInBackground" => OnRunInBackground,
        "debugLog" => OnDebugLog,
        "connectCar" => OnGoConnect,
        "toggleWebPageFullScreen" => OnToggeleWebPageFullScreen,

        "bookConnectStatus" => OnBookConnectStatus,
        "bookBattery" => OnBookBattery,
        "bookGamepad" => OnBookGamepad,
        "bookWifiSignal" => OnBookWifiSignal,
        "bookCarStatus" => OnBookCarStatus,
        "closeConnectionStatus" => OnCloseConnectStatus,
        "closeBattery" => OnCloseBattery,
        "closeGamepad" => OnCloseGamepad,
        "closeWifiSignal" => OnCloseWifiSignal,
        "closeCarStatus" => OnCloseCarStatus,

        "logEvent" => OnLogEvent,
        "logEventWithDictionary" => OnLogEventWithDictionary,
        "logEventWithList" => OnLogEventWithList,
        "logEventBegin" => OnLogEventBegin,
        "logEventEnd" => OnLogEventEnd,
        _ => null,
    };

    // What only some pages may ask for; the others get no reply
    protected virtual void OnRunBlock(VirtualWebMessage message) { }
    protected virtual void OnStopBlock(VirtualWebMessage message) { }
    protected virtual void OnGetCarStatus(VirtualWebMessage message) { }
    protected virtual void OnSaveDsp(VirtualWebMessage message) { }
    protected virtual void OnGoMenu(VirtualWebMessage message) { }
    protected virtual void OnGetScratchListData(VirtualWebMessage message) { }
    protected virtual void OnGetPythonListData(VirtualWebMessage message) { }
    /// <summary>
    /// An override whose work finishes in a later callback must guard its own writes, because the
    /// TryWrite around a handler ends when the handler returns. The code module does so when it
    /// records the new type.
    /// </summary>
    protected virtual void OnSetProgramType(VirtualWebMessage message) { }
    protected virtual void OnShareProgram(VirtualWebMessage message) { }
    protected virtual void OnDeleteProgram(VirtualWebMessage message) { }
    /// <summary>
    /// The code module's override also makes the program the one being edited, so this request is
    /// more than a read.
    /// </summary>
    protected virtual void OnGetProgramContent(VirtualWebMessage message) { }
    protected virtual void OnRenameProgram(VirtualWebMessage message) { }
    protected virtual void OnGetRawDspContent(VirtualWebMessage message) { }
    /// <summary>
    /// Reached by the path "downloadDsp", which its name doesn't show. The code module fetches the
    /// message's url and imports the text as a new program.
    /// </summary>
    protected virtual void OnGetDspUrl(VirtualWebMessage message) { }
    protected virtual void OnGetDeviceFirmwareVersion(VirtualWebMessage message) { }
    protected virtual void OnSaveGuide(VirtualWebMessage message) { }
    protected virtual void OnLoadGuide(VirtualWebMessage message) { }
    protected virtual void OnGoGuideMenu(VirtualWebMessage message) { }
    /// <summary>
    /// Has a path apart from "saveGuideXml", so a controller that takes both kinds of guide must
    /// override both methods.
    /// </summary>
    protected virtual void OnSaveFinishedGuideXml(VirtualWebMessage message) { }
    protected virtual void OnGetSystemInfo(VirtualWebMessage message) { }
    /// <summary>
    /// Being empty doesn't stop the message, which is still passed on after the handler returns.
    /// </summary>
    protected virtual void OnGoHome(VirtualWebMessage message) { }
}
