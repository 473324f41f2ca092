using Engine;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Connection;

/// <summary>Shows whether there is a robot, how strong its signal is, and how full are its battery and its gamepad's.</summary>
public sealed class RobotInfo : Component
{
    [At("Linked")] readonly Node linked = null!;
    [At("Unlinked")] readonly Node unlinked = null!;
    [At("Linked/Signal")] readonly Node signal = null!;
    [At("Linked/Percent")] readonly Text percent = null!;
    [At("Linked/Battery")] readonly BatteryMark battery = null!;
    [At("Linked/GamePad")] readonly Node gamePad = null!;
    [At("Linked/GamePad/Battery")] readonly BatteryMark gamePadBattery = null!;
    [At(".")] readonly States looks = null!;

    Subscriptions? subscriptions;
    IControl control = null!;

    /// <summary>Signal and battery count as full until they are told; a simulated robot never tells them.</summary>
    int quality = 100;

    /// <summary>How many bars a signal is worth. There are four, on a router three.</summary>
    public static int SignalLevel(int quality, bool router)
    {
        int steps = quality < 20 ? 0 : quality < 30 ? 1 : quality < 40 ? 2 : 3;
        return router ? steps : quality < -1 ? 0 : steps + 1;
    }

    protected override void OnEnable()
    {
        control = ControllerFactory.Current;
        subscriptions = new(control);
        ShowGamePad(false);
        ShowUnlinked();
        ShowLink();
        subscriptions.Robot(ZylVyrmekSystemConnection, OnConnection);
        subscriptions.Robot(ZylWiFiLinkMode, _ => ShowLink());
        subscriptions.Robot(ZylAirLinkSignalQuality, (int quality) => ShowSignal(quality));
        subscriptions.Robot(ZylVyrmekBatteryPowerPercent, (int percent) => ShowBattery(percent));
        subscriptions.Robot(ZylVyrmekGamePadConnection, (bool connected) => ShowGamePad(connected));
        subscriptions.Robot(ZylVyrmekGamePadBatteryPercent, (long percent) => ShowGamePadBattery(percent));
    }

    protected override void OnDisable() => subscriptions?.Dispose();

    void OnConnectionInfoButtonClick() => CommonEvents.OpenView(ModuleType.MT_QXConnection);

    void OnConnection(bool connected)
    {
        if (connected) ShowLink();
        else ShowUnlinked();
    }

    void ShowUnlinked()
    {
        (linked.Active, unlinked.Active) = (false, true);
        ShowBattery(100);
    }

    /// <summary>A robot counts as linked once it has said over which kind of Wi-Fi; the two reports come in any order.</summary>
    void ShowLink()
    {
        if (!control.IsConnect || control.GetLinkMode() is not (LinkMode.AP or LinkMode.Station)) return;
        (linked.Active, unlinked.Active) = (true, false);
        ShowSignal(quality);
    }

    void ShowSignal(int quality)
    {
        this.quality = quality;
        bool router = control.GetLinkMode() == LinkMode.Station;
        int level = SignalLevel(quality, router);
        signal["Bar4"].Active = !router;
        for (int i = 0; i < signal.Children.Count; i++) signal.Children[i]["Lit"].Active = i < level;
    }

    void ShowBattery(int percent)
    {
        battery.Percent = percent;
        this.percent.Value = $"{percent}%";
        looks.Set("low", BatteryMark.IsLow(percent));
    }

    void ShowGamePad(bool attached) => gamePad.Active = attached;

    /// <summary>0 is said by a gamepad that doesn't know.</summary>
    void ShowGamePadBattery(long percent) => gamePadBattery.Percent = percent <= 0 ? 100 : (int)percent;
}
