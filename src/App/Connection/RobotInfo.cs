using Engine;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Connection;

/// <summary>Shows whether there is a robot, how strong its signal is, and how full are its battery and its gamepad's.</summary>
public sealed class RobotInfo : Component
{
    [At("Connecting")] readonly Node mQXConnected = null!;
    [At("Disconnected")] readonly Node mQXDisconnected = null!;
    [At("Connecting/Signal/APSignal")] readonly Node mAPSignalImage = null!;
    [At("Connecting/Signal/StationSignal")] readonly Node mStationSignalImage = null!;
    [At("Connecting/Battery/Text")] readonly Text mRobotBatteryText = null!;
    [At("Connecting/Battery/BatteryBg")] readonly BatteryMark mRobotBatteryImage = null!;
    [At("Connecting/GamePad")] readonly Node mGamePad = null!;
    [At("Connecting/GamePad/BatteryBg")] readonly BatteryMark mGamePadBatteryImage = null!;
    [At(".")] readonly States mLooks = null!;

    Subscriptions? mSubscriptions;
    IControl mControl = null!;

    /// <summary>Signal and battery count as full until they are told; a simulated robot never tells them.</summary>
    int mQuality = 100;

    QXWifiMode mWiFiMode => (QXWifiMode)mControl.GetLinkMode();

    /// <summary>How many of three bars a signal is worth on a router.</summary>
    public static int GetWiFiSignalQualityLevelStation(int quality) =>
        quality < 20 ? 0
        : quality < 30 ? 1
        : quality < 40 ? 2
        : 3;

    /// <summary>How many of four bars a signal is worth on the robot's own network.</summary>
    public static int GetWiFiSignalQualityLevelAP(int quality) => quality < -1 ? 0 : GetWiFiSignalQualityLevelStation(quality) + 1;

    /// <summary>How full a battery is: from 1, which should be charged, to 3.</summary>
    public static int GetBatteryLevel(int percent) =>
        BatteryMark.IsLow(percent) ? 1
        : percent < 40 ? 2
        : 3;

    protected override void OnEnable()
    {
        mControl = ControllerFactory.Current;
        mSubscriptions = new(mControl);
        OnGamePadConnect(false);
        OnIsConnectChange(false);
        UpdateWifiModeUI();
        mSubscriptions.Robot(ZylVyrmekSystemConnection, OnIsConnectChange);
        mSubscriptions.Robot(ZylWiFiLinkMode, OnWiFiModeChange);
        mSubscriptions.Robot(ZylAirLinkSignalQuality, OnSignalQualityChange);
        mSubscriptions.Robot(ZylVyrmekBatteryPowerPercent, OnBatteryPowerPercentChange);
        mSubscriptions.Robot(ZylVyrmekGamePadConnection, OnGamePadConnect);
        mSubscriptions.Robot(ZylVyrmekGamePadBatteryPercent, OnGamePadBattery);
    }

    protected override void OnDisable() => mSubscriptions?.Dispose();

    void OnConnectionInfoButtonClick() => CommonEvents.OpenView(ModuleType.MT_QXConnection);

    void OnIsConnectChange(bool connected)
    {
        if (connected)
        {
            UpdateWifiModeUI();
        }
        else
        {
            mQXConnected.Active = false;
            mQXDisconnected.Active = true;
            UpdateBattery(100);
        }
    }

    void OnWiFiModeChange() => UpdateWifiModeUI();

    /// <summary>A robot counts as linked once it has said over which kind of Wi-Fi; the two reports come in any order.</summary>
    void UpdateWifiModeUI()
    {
        if (!mControl.IsConnect) return;
        if (mWiFiMode is not (QXWifiMode.AP or QXWifiMode.Station))
        {
            Debuger.Log($"RobotInfo: UpdateWifiModeUI:{mWiFiMode}");
            return;
        }
        mQXConnected.Active = true;
        mQXDisconnected.Active = false;
        OnSignalQualityChange(mQuality);
    }

    void OnSignalQualityChange(int quality)
    {
        mQuality = quality;
        if (mWiFiMode is not (QXWifiMode.AP or QXWifiMode.Station)) return;
        bool router = mWiFiMode == QXWifiMode.Station;
        mAPSignalImage.Active = !router;
        mStationSignalImage.Active = router;
        var bars = (router ? mStationSignalImage : mAPSignalImage).Children;
        int level = router ? GetWiFiSignalQualityLevelStation(quality) : GetWiFiSignalQualityLevelAP(quality);
        for (int i = 0; i < bars.Count; i++) bars[i]["Lit"].Active = i < level;
    }

    void OnBatteryPowerPercentChange(int percent) => UpdateBattery(percent);

    void UpdateBattery(int percent)
    {
        mRobotBatteryImage.Percent = percent;
        mRobotBatteryText.Value = $"{percent}%";
        mLooks.Set("low", GetBatteryLevel(percent) == 1);
    }

    void OnGamePadConnect(bool attached) => mGamePad.Active = attached;

    /// <summary>Shows the gamepad's battery. One that doesn't know says 0.</summary>
    void OnGamePadBattery(long percent) => mGamePadBatteryImage.Percent = percent <= 0 ? 100 : (int)percent;
}
