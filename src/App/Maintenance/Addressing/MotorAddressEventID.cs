namespace Wheelhouse.Maintenance;

/// <summary>What the motor page and its system tell each other.</summary>
public enum MotorAddressEventID
{
    /// <summary>[bool]: starts or stops the addressing</summary>
    SendAddressFlag,

    /// <summary>[<see cref="Bridge.ZylEscEncodingStatusParamValue"/>]</summary>
    AddressProgress,

    /// <summary>[int wheel, bool runs]: 1 front right, 2 front left, 3 rear left, 4 rear right</summary>
    SendMotorTest,

    /// <summary>[int]: a <see cref="Control.ControlMode"/></summary>
    SendUnderpanControlMode,
}
