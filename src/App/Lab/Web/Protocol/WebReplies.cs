namespace Wheelhouse.Lab.Web;

// What pages get, as JSON. The names and the order of the members are theirs.

/// <summary>The envelope of most replies. An acknowledgement and an error have no data.</summary>
public sealed record VirtualWebAckMessage(WebErrorMessage error, WebDataMessage? data)
{
    public VirtualWebAckMessage(WebDataMessage? data = null) : this(new(WebAckErrorType.NoError), data) { }
}

public sealed record WebErrorMessage(WebAckErrorType code);

public enum WebAckErrorType { NoError, ArgumentIsMissing, GuidNotExist, DspDownloadFailed, DspDownloadTimeout, InstallAPMFailed }

/// <summary>What an envelope carries.</summary>
public abstract record WebDataMessage;

public sealed record VirtualWebAckGetLanguageMessage(int languageID) : WebDataMessage;
public sealed record VirtualWebAckGetNotchHeightMessage(int notchHeight) : WebDataMessage;
public sealed record VirtualWebAckGetCarStatusMessage(LABScriptState status) : WebDataMessage;
public sealed record VirtualWebAckResetNoviceGuideMessage(int type) : WebDataMessage;
public sealed record VirtualWebAckGetListDataMessage(List<ProgramListModuleParam> list) : WebDataMessage;
public sealed record VirtualWebAckDownloadDspMessage(string guid, string codeType) : WebDataMessage;
public sealed record VirtualWebAckRunBlockMessage(string guid) : WebDataMessage;
public sealed record VirtualWebAckDeviceFirmwareVersionMessage(string firmwareVersion) : WebDataMessage;
public sealed record VirtualWebBlockStatePushMessage(string? blockId, int errorCode) : WebDataMessage;

/// <param name="type">1 for the cockpit's skill, 2 for the program of the robot's own button, else 0.</param>
public sealed record ProgramListModuleParam(string guid, string title, string createTime, int type, string appMinVersion);

// These go without an envelope

public sealed record TokenParam(string? pz);
public sealed record ToastInfoParam(WebToastType type, string content);
public sealed record ScratchOuputInfoParam(int type, int level, string? content);
public sealed record ProgramContentParam(string content);
public sealed record RawScratchContentParam(string rawScratchContent);
public sealed record ScriptExecuteResultParam(int code = 0, int line = 0, string msg = "");
public sealed record FeedbackInfo(string appVersion, string firmwareVersion, string deviceModule, string osType);

public enum WebToastType { Success, Warning, Error, Normal }

/// <summary>How far a run is, as pages are told.</summary>
public enum LABScriptState { None, Uploading, Running, Stopping, Complete, CustomSkillRunning, OfflineSkillRunning, Error }

/// <summary>How the robot is linked, as pages are told.</summary>
public enum WebViewConnectionType { NotConnected, AP, Station, RC }
