using Engine;

namespace Wheelhouse.Frame;

// What start-up and states ask of parts that aren't built yet. Whoever builds one takes its lines out of here.

public enum FUEventID
{
    Event_GetDeviceCfgFinish = 3,
    Event_GetDeviceCfg = 17,
    Event_UIGetGamePadAppFirmVersion = 29,

    /// <summary>[bool upgrading, bool connected, string version, int 1 for a newer download, string its file]</summary>
    Event_GamePadAppFrimVersionInfo,
}

public enum CheckingState { Start, Checking, CheckFailed, CheckSuccece }

/// <summary>Knows no robot's firmware.</summary>
sealed class SystemFirmwareUpgrade : ISystem
{
    public void start() => EventMachine.Register(FUEventID.Event_GetDeviceCfg, OnGetDeviceCfg);

    void OnGetDeviceCfg(object?[] args) => EventMachine.SendEvent(FUEventID.Event_GetDeviceCfgFinish, CheckingState.CheckFailed);
}

/// <summary>Installs no firmware.</summary>
public sealed class ZylFirmwareUpgradeController
{
    public static ZylFirmwareUpgradeController Instance => Application.Current.Part<ZylFirmwareUpgradeController>();
    public bool GamePadIsUpgrading { get; set; }

    public void SendStartGamePadFirmwareUpgrade(string file) => Debuger.Log($"SendStartGamePadFirmwareUpgrade:{file}");
}

