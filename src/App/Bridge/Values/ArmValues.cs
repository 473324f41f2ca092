using Newtonsoft.Json;

namespace Wheelhouse.Bridge;

/// <summary>Five inputs of the arm from 0 to 2047.</summary>
public sealed class ZylArmControlParamValue : ZylParamValue
{
    public bool IsCtrlValid;
    public int Channel0, Channel1, Channel2, Channel3, Channel4;

    public ZylArmControlParamValue() => EncodeType = ZylParamValueType.Number;

    public override ulong EncodeNumber() =>
        Bits(IsCtrlValid, 0) | Bits(Channel0, 9) | Bits(Channel1, 20) | Bits(Channel2, 31) | Bits(Channel3, 42) | Bits(Channel4, 53);
}

/// <summary>Opens, closes, lifts and lowers the claw.</summary>
public sealed class ZylClawControlParamValue : ZylParamValue
{
    [JsonProperty] public ushort OpenAndClose, UpAndDown;

    public ZylClawControlParamValue() => EncodeType = ZylParamValueType.Number;

    public override ulong EncodeNumber() => Bits(OpenAndClose, 0) | Bits(UpAndDown, 16);
}

/// <summary>What keeps the claw from moving on.</summary>
public sealed class ZylClawStatusParamValue : ZylParamValue
{
    [JsonProperty] public bool isOpenBlocked, isCloseBlocked, isMoveUpBlocked, isMoveDownBlocked;
    [JsonProperty] public bool isMoveUpReachMaxLimit, isMoveDownReachMaxLimit;
}
