using System.Globalization;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Frame.CommonEventID;

namespace Wheelhouse.Maintenance;

/// <summary>Finds out whether the robot's firmware fits this program, or is new enough for a feature, and tells the user if not.</summary>
public sealed class SystemVersionComparison : ISystem
{
    const string TooNew = "version_comparison_info1", TooOld = "version_comparison_info2";

    readonly Subscriptions mSubscriptions = new(ControllerFactory.Current);
    readonly string mPath = Common.DataPath + "AppVerisonsCfg.txt";
    bool isConnect;

    /// <summary>Whether the comparison waits because the setup guide or an upgrade has the screen.</summary>
    bool mIsPutOff;

    /// <summary>The version of the robot's firmware; null until it has said it.</summary>
    string? mFirmwareVersion;

    public void start()
    {
        mSubscriptions.Bus(Event_RobotIsConnect, OnRobotConnect);
        mSubscriptions.Bus(Event_RobotDeviceCfg, OnGetDeviceCfg);
        mSubscriptions.Bus(Event_Logic_VersionComparisonInfoShow, OnInfoShow);
        mSubscriptions.Bus(Event_CheckFunctionVersionIsVaild, OnCheckFunctionVersionIsVaild);
        GlobeValue.BattleVersion = GetMatchVersion(FirmwareUtils.LoadFile(mPath), "QXK7_Battle");
    }

    public void stop() => mSubscriptions.Dispose();

    public void update()
    {
        if (mIsPutOff) VersionMatched();
    }

    /// <summary>The number of an entry in a list such as "Name[3],Other[6],"; -1 when there is none.</summary>
    public static int GetMatchVersion(string list, string name)
    {
        foreach (string entry in list.Split(',')[..^1])
        {
            if (entry.Split('[', 2) is [var first, var rest] && first == name && rest.Split(']') is [var text, _, ..]
                && int.TryParse(text, CultureInfo.InvariantCulture, out int number))
            {
                return number;
            }
        }
        return -1;
    }

    void OnRobotConnect(bool connected)
    {
        if (connected == isConnect) return;
        isConnect = connected;
        if (connected)
        {
            VersionMatched();
        }
        else
        {
            GlobeValue.VersionComparison = 0;
            mFirmwareVersion = null;
            mIsPutOff = false;
        }
    }

    /// <summary>The version may come before or after the connection.</summary>
    void OnGetDeviceCfg(string version)
    {
        bool isFirst = mFirmwareVersion is null;
        mFirmwareVersion = version;
        if (isFirst && isConnect) VersionMatched();
    }

    /// <summary>Compares the generation, which is the 06 of 00.06.0100.</summary>
    void VersionMatched()
    {
        mIsPutOff = mFirmwareVersion is not null && (GlobeValue.IsInGuidanceState || GlobeValue.IsInUpgrading);
        if (mIsPutOff || mFirmwareVersion is not { } version) return;
        int expected = GetMatchVersion(FirmwareUtils.LoadFile(mPath), "QXK7_Firmware");
        if (version.Length < 5 || !int.TryParse(version.AsSpan(3, 2), NumberStyles.None, CultureInfo.InvariantCulture, out int generation))
        {
            Debuger.LogWarning($"The robot's firmware version names no generation: {version}");
        }
        else if (expected == -1)
        {
            Debuger.LogError($"无法找到文件：{mPath}");
        }
        else
        {
            GlobeValue.VersionComparison = expected.CompareTo(generation);
            EventMachine.SendEvent(Event_Logic_VersionComparison);
        }
    }

    void OnInfoShow(bool backToMenu)
    {
        if (GlobeValue.VersionComparison == 0) return;
        Tell(GlobeValue.VersionComparison < 0 ? TooNew : TooOld, backToMenu ? () => EventMachine.SendEvent(Event_Logic_EnterMenu) : null);
    }

    void OnCheckFunctionVersionIsVaild(string required, Action<bool>? callback)
    {
        bool ok = mFirmwareVersion is not null && IsAtLeast(mFirmwareVersion, required);
        callback?.Invoke(ok);
    }

    bool IsAtLeast(string version, string required)
    {
        Debuger.Log($"SystemVersionComparison-----> 当前机器人的固件版本号：{version}");
        if (FirmwareUtils.CompareVersion(version, required) >= 0)
        {
            Debuger.Log($"SystemVersionComparison-----> 固件版本号满足功能要求：{required}");
            return true;
        }
        Debuger.Log($"SystemVersionComparison-----> 固件版本号不满足功能要求: {required}");
        Tell(TooOld, null);
        return false;
    }

    /// <summary>Tells the user the outcome, until the robot is gone or has other firmware.</summary>
    void Tell(string text, Action? then)
    {
        string? told = mFirmwareVersion;
        Prompts.Tell(text, "version_comparison_info_title", then, "version_comparison_info_btn", until: () => mFirmwareVersion != told);
    }
}
