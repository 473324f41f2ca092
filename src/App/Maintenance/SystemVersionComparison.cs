/*
 * Keeps the firmware version that the robot reports and answers version checks sent over the bus.
 * The caller passes the version it needs and a callback, which gets the verdict; a version that is
 * too old also brings up a prompt. Subscriptions last from start to stop.
 */
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;

namespace Wheelhouse.Maintenance;

/// <summary>Answers whether the robot's firmware is new enough for a feature, and tells the user when it is not.</summary>
public sealed class SystemVersionComparison : ISystem
{
    readonly Subscriptions subscriptions = new(ControllerFactory.Current);

    /// <summary>Null until the robot has said it.</summary>
    string? firmwareVersion;

    public void start()
    {
        subscriptions.Robot(ZylKeys.ZylVyrmekSystemFirmwareVersion, (string? version) => firmwareVersion = version);
        subscriptions.Bus(CommonEventID.Event_RobotIsConnect, OnRobotConnect);
        subscriptions.Bus(CommonEventID.Event_CheckFunctionVersionIsVaild, OnCheckFunctionVersionIsVaild);
    }

    public void stop() => subscriptions.Dispose();

    void OnRobotConnect(bool connected)
    {
        // Otherwise the next robot would be judged by the last one's version until it reports its
        // own.
        if (!connected) firmwareVersion = null;
    }

    void OnCheckFunctionVersionIsVaild(string required, Action<bool>? callback)
    {
        // An unknown version fails without a prompt, as IsAtLeast isn't reached.
        bool ok = !string.IsNullOrEmpty(firmwareVersion) && IsAtLeast(firmwareVersion, required);
        callback?.Invoke(ok);
    }

    static bool IsAtLeast(string version, string required)
    {
        Debuger.Log($"SystemVersionComparison-----> 当前机器人的固件版本号：{version}");
        // Only shared parts are compared, so 1.2 satisfies a required 1.2.5.
        if (FirmwareUtils.CompareVersion(version, required) >= 0)
        {
            Debuger.Log($"SystemVersionComparison-----> 固件版本号满足功能要求：{required}");
            return true;
        }
        Debuger.Log($"SystemVersionComparison-----> 固件版本号不满足功能要求: {required}");
        InfoShow.ShowPrompt(Languages.GetTextByKey("version_comparison_info2"), null,
            Languages.GetTextByKey("version_comparison_info_title"), Languages.GetTextByKey("version_comparison_info_btn"));
        return false;
    }
}
