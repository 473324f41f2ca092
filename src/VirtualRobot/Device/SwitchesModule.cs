using Wheelhouse.Bridge;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>What the application allows: its function switches, the safe mode, and the page that it shows.</summary>
public sealed class SwitchesModule : RobotModule
{
    readonly HashSet<ZylQxEnableFunctionType> off = [];
    ZylSystemSafeMode safeMode = ZylSystemSafeMode.ShootNoRestriction;

    internal ZylAppPage Page { get; private set; }

    internal bool IsOnMatchPage => Page >= ZylAppPage.MultiPlayerPlayingRace;

    /// <summary>
    /// Whether shooting is forbidden, but not in the lab, where nothing would lift the ban that single player leaves behind.
    /// </summary>
    bool ForbidsShooting => safeMode == ZylSystemSafeMode.ShootForbidden && Page != ZylAppPage.Lab;

    internal bool IsOn(ZylQxEnableFunctionType function) => !off.Contains(function);

    internal override void OnCreate()
    {
        Keys.Set(ZylVyrmekSystemSafeMode, (long)safeMode);
        On<ZylLongParamValue>(ZylVyrmekSystemSafeMode, mode => safeMode = (ZylSystemSafeMode)mode.value);
        On<ZylAppStatusParamValue>(ZylVyrmekSystemAppStatus, status => Page = status.currentPage);
        On<ZylFunctionEnableParamValue>(ZylVyrmekSystemFunctionEnable, switches => switches.list.ForEach(Switch));
        Get<SteeringModule>().Interlock.BlockUserWhile(() => !IsOn(ZylQxEnableFunctionType.MovementControl));
        Get<BlasterModule>().Interlock.BlockUserWhile(() => !IsOn(ZylQxEnableFunctionType.GunControl) || ForbidsShooting);
    }

    void Switch(ZylFunctionEnableInfo function)
    {
        if (function.enable) off.Remove(function.id);
        else off.Add(function.id);
    }
}
