using Newtonsoft.Json;

namespace Wheelhouse.Bridge;

/// <summary>A program for the robot: to be run with index -1, else to be installed as the skill of that place.</summary>
public sealed class ZylUploadScratchParamValue : ZylParamValue
{
    [JsonProperty] public int SkillIndex;
    [JsonProperty] public string? guid, sign, rawContent;
}

/// <summary>Whether the robot has taken a program, or a skill.</summary>
public sealed class ZylScratchCallbackParamValue : ZylParamValue
{
    [JsonProperty] public string? key;
    [JsonProperty] public ZylScratchResult resultCode;
}

/// <summary>What became of a program sent to the robot.</summary>
public enum ZylScratchResult
{
    Success,
    Fail,
    Timeout,
    InstallSkillSucceed,
    InstallSkillFailed,
    InstallSkillTimeout,
    UninstallSkillSucceed,
    UninstallSkillFailed,
    UninstallSkillTimeout,
}

/// <summary>Starts, stops or deletes a program on the robot.</summary>
public sealed class ZylControlScratchParamValue : ZylParamValue
{
    [JsonProperty] public ZylControlScratchType type;
    [JsonProperty] public string? guid, sign;
}

/// <summary>What can be done with a program on the robot.</summary>
public enum ZylControlScratchType { Start = 2, Stop = 3, Continue = 4, Exit = 5, Delete = 6, DeleteAll = 7 }

/// <summary>Where a running program is, and what its variables hold.</summary>
public sealed class ZylScratchStateParamValue : ZylParamValue
{
    [JsonProperty] public string? key;
    [JsonProperty] public ZylScratchState state;
    [JsonProperty] public string? blockId;
    [JsonProperty] public int blockExecuteState, blockType, blockExecutePercentage;
    [JsonProperty] public List<ZylScratchVariableInfo>? variables;
    [JsonProperty] public List<ZylScratchListVariableInfo>? lists;
}

/// <summary>What the robot does with programs at the moment.</summary>
public enum ZylScratchState { Idle, Downloading, Executing, CustomSkillRunning, OfflineSkillRunning, Error }

/// <summary>What one variable of a program holds.</summary>
public sealed class ZylScratchVariableInfo
{
    public int index;
    public float value;

    /// <summary>The name of a variable that the program's text doesn't announce; else null.</summary>
    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)] public string? name;

    /// <summary>The text that a variable holds in place of a number.</summary>
    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)] public string? text;
}

/// <summary>What one place in a list of a program holds.</summary>
public sealed class ZylScratchListVariableInfo
{
    public int listIndex, variableIndex;
    public float value;

    /// <summary>The name of a list that the program's text doesn't announce; else null.</summary>
    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)] public string? name;

    /// <summary>The text that stands there in place of a number.</summary>
    [JsonProperty(NullValueHandling = NullValueHandling.Ignore)] public string? text;
}

/// <summary>A mistake that ended a program, and its line.</summary>
public sealed class ZylScratchErrorInfoParamValue : ZylParamValue
{
    [JsonProperty] public string? key;
    [JsonProperty] public int errorLine;
    [JsonProperty] public string? errorMsg;
}

/// <summary>A log message of the robot about a running program.</summary>
public sealed class ZylScratchExecuteStateParamValue : ZylParamValue
{
    [JsonProperty] public ZylScratExecuteStatusLogLevel level;
    [JsonProperty] public string? content;
}

/// <summary>The severity of the robot's log message.</summary>
public enum ZylScratExecuteStatusLogLevel { Info, Warning, Fatal }

/// <summary>What a running program prints.</summary>
public sealed class ZylScratchOutputInfoParamValue : ZylParamValue
{
    [JsonProperty] public ZylScratchInfoType infoType;
    [JsonProperty] public ZylScratchInfoLevel infoLevel;
    [JsonProperty] public string? infoContent;
}

/// <summary>Whom printed text is for.</summary>
public enum ZylScratchInfoType { Debug = 1, UserOutput = 2 }

/// <summary>How grave printed text is.</summary>
public enum ZylScratchInfoLevel { None, Info, Debug, Error, Fatal }
