/*
 * Puts controls and a status text on the shared upgrade tester, which does the downloading and
 * upgrading itself. Inputs are written into the tester's fields, and clicks are passed to its
 * methods. In return it calls StateChange, which redraws the page from those fields, and
 * LogCallback, which flashes a hint. The page holds no settings of its own, so it can be closed
 * and opened again at any state of the tester.
 */
using System.Globalization;
using Engine;
using Wheelhouse.Frame;
using static Wheelhouse.Tools.UpgradeState;

namespace Wheelhouse.Tools;

/// <summary>Sets up, starts and shows the <see cref="SystemUpgradeTestTool"/>.</summary>
public sealed class ViewUpgradeTestTool : UITool
{
    const string Repeat = "TimesSetNode", Stop = "FaildExitSwitch", Exchange = "TwoExchangeSwitch";
    const string Low = "FirmwareLowVersionSelectNode", High = "FirmwareHightVersionSelectNode";

    readonly SystemUpgradeTestTool mSystemTestTool = SystemUpgradeTestTool.Instance;
    /// <summary>
    /// The hint being shown, kept so that a newer one can stop it before its fade-out cuts the new
    /// hint short.
    /// </summary>
    FrameTask? mHint;

    public override string GetName() => "升级测试工具";

    protected override void OnCreate()
    {
        mSystemTestTool.StateChangeCallback = StateChange;
        mSystemTestTool.LogCallBack = LogCallback;
        // The tester may already be at work when the page opens, so the present state is drawn
        // without waiting for a change.
        StateChange(mSystemTestTool.mUpgradeState);
    }

    /// <summary>Hiding the page ends the task that would have faded the hint out.</summary>
    protected override void OnEnable() => In<CanvasGroup>("DownTIps").Alpha = 0;

    /// <summary>
    /// The tester outlives the page, and must not call into it once it is destroyed.
    /// </summary>
    protected override void OnDestroy()
    {
        mSystemTestTool.StateChangeCallback = null;
        mSystemTestTool.LogCallBack = null;
    }

    void StateChange(UpgradeState state)
    {
        var tester = mSystemTestTool;
        OnEndNum();
        In<Toggle>(Stop).SetSilently(tester.mFaildExit);
        In<Toggle>(Exchange).SetSilently(tester.mTwoVersionExchange);
        UpdateVersionList(Low, tester.mLowVersion);
        UpdateVersionList(High, tester.mHighVersion);
        // The settings are locked while a download or an upgrade runs, so that they can't change
        // under it.
        foreach (string row in (string[])[Repeat, Stop, Exchange, Low, High])
            In<Widget>(row).Interactable = state is not (eDownloading or eUpgrading);
        Row(Low).Active = Row("DownButton").Active = Row("UpButton").Active = state != eInit;
        Row(High).Active = state != eInit && tester.mTwoVersionExchange;
        In<Button>("DownButton").Interactable = state == eWaitDownload;
        In<Button>("UpButton").Interactable = state == eWaitUpgrade;
        // A state without a text throws, so a new member of UpgradeState needs a case here.
        Show("InfoNode", state switch
        {
            eInit => "初始化...",
            eWaitDownload => "请下载固件包",
            eDownloading => "正在下载固件包...",
            eWaitUpgrade => "等待升级",
            eUpgrading => $"正在升级...\n{Progress(tester)}",
            eUpgradFinish => $"升级完成\n{Progress(tester)}",
            _ => throw new ArgumentOutOfRangeException(nameof(state)),
        });
        Debuger.Log($"状态更新:{state}");
    }

    /// <summary>
    /// With two versions exchanged, one cycle is two upgrades, and the halving rounds up: upgrades
    /// 1 and 2 belong to cycle 1, upgrade 3 to cycle 2.
    /// </summary>
    static string Progress(SystemUpgradeTestTool test) =>
        $"第 {(test.mTwoVersionExchange ? (test.mUpgradeNum + 1) / 2 : test.mUpgradeNum)} 次循环\n"
        + $"升级次数：{test.mUpgradeNum}      升级成功次数：{test.mSuccessNum}       升级失败次数{test.mFaildNum}       传输失败次数{test.mTransporFaildNum}\n"
        + $"小车固件版本:{test.mDeviceVersion}";

    void UpdateVersionList(string row, string chosen)
    {
        var list = In<Dropdown>(row);
        list.Options = [.. Enumerable.Reverse(mSystemTestTool.Versions)];
        // IndexOf gives -1 for a version that isn't listed, and Max turns that into 0, the first
        // entry. As the list is reversed, that is the last of the tester's versions.
        list.SetSilently(Math.Max(0, Array.IndexOf(list.Options, chosen)));
    }

    void LogCallback(int status)
    {
        // Only status 0 brings the hint, and not on a hidden page.
        if (status != 0 || !Node.Active) return;
        mHint?.Stop();
        mHint = Run(ShowHint(In<CanvasGroup>("DownTIps")));

        IEnumerator<Wait> ShowHint(CanvasGroup tip)
        {
            Scene.Tweens.Fade(tip, 1, 0.2f);
            // The fade isn't waited for, so the 1.7 seconds include the 0.2 of fading in and leave
            // about 1.5 at full strength.
            yield return Wait.Seconds(1.7f);
            Scene.Tweens.Fade(tip, 0, 0.2f);
        }
    }

    void OnChangeNum(string text)
    {
        // Text such as "", "abc" or "0" leaves the last valid count in place, and OnEndNum then
        // writes that count back into the field.
        if (!int.TryParse(text, CultureInfo.InvariantCulture, out int count) || count < 1) return;
        mSystemTestTool.mRepeatNum = count;
        Debuger.Log($"设置重复次数:{count}");
    }

    void OnEndNum() => In<InputField>(Repeat).SetSilently(mSystemTestTool.mRepeatNum.ToString(CultureInfo.InvariantCulture));

    void OnFailExitToggle(bool on) => mSystemTestTool.mFaildExit = on;

    void OnTwoExchangeToggle(bool on)
    {
        mSystemTestTool.mTwoVersionExchange = on;
        // The low row is hidden only during initialisation, so its visibility tells whether the
        // high row may appear yet.
        Row(High).Active = on && Row(Low).Active;
        OnChangeVersion();
    }

    void OnChangeVersion()
    {
        // Choices are taken over only while the tester waits; in other states its versions stay as
        // they are.
        if (mSystemTestTool.mUpgradeState is not (eWaitUpgrade or eWaitDownload)) return;
        mSystemTestTool.mLowVersion = Chosen(In<Dropdown>(Low));
        mSystemTestTool.mHighVersion = Chosen(In<Dropdown>(High));
        mSystemTestTool.OnChangeVersion();

        static string Chosen(Dropdown list) => list.Options[list.Index];
    }

    void OnClickDownload() => mSystemTestTool.OnClickDowload();
    void OnClickUpgrade() => mSystemTestTool.OnClickUpgrade();
    void OnClickDownloadDeviceLog() => mSystemTestTool.OnDownDeviceLog();
}
