using Newtonsoft.Json;

namespace Wheelhouse.Bridge;

/// <summary>How the blaster fires.</summary>
public sealed class ZylWaterGunFireModeParamValue : ZylParamValue
{
    [JsonProperty] public ZylWaterGunFireMode mode;
    [JsonProperty] public ZylGunType type;
    [JsonProperty] public uint param;
}

/// <summary>One shot, several, or as long as fire is held.</summary>
public enum ZylWaterGunFireMode { Single = 1, Multiple = 2, Continuous = 3 }

/// <summary>What is fired: gel beads or the infrared beam.</summary>
public enum ZylGunType { WaterGun, Infrared }

/// <summary>The reticle, zoomed in and out, in ten-thousandths of the picture.</summary>
public sealed class ZylSightBeadPositionParamValue : ZylParamValue
{
    [JsonProperty] public int zoomInSightBeadPositionX, zoomInSightBeadPositionY, zoomOutSightBeadPositionX, zoomOutSightBeadPositionY;
}

/// <summary>The front sight, zoomed in and out.</summary>
public sealed class ZylForesightPositionParamValue : ZylParamValue
{
    [JsonProperty] public ushort zoomInPositionX, zoomInPositionY, zoomOutPositionX, zoomOutPositionY;
}

/// <summary>A hit on an armour plate: where, how and by whom.</summary>
public sealed class ZylArmorUnderAttackParamValue : ZylParamValue
{
    [JsonProperty] public int accValue, micValue, index;
    [JsonProperty] public ZylArmorUnderAttackType attackType;
    [JsonProperty] public int teamID, playerID;
    [JsonProperty] public float damage;
}

/// <summary>What struck the armour.</summary>
public enum ZylArmorUnderAttackType { Bullet, Collision, HandKnock }

/// <summary>A skill used on another robot through an infrared emitter, or received from one.</summary>
public sealed class ZylAbilitiesAttackParamValue() : ZylParamValue
{
    [JsonProperty] public int playerID, skillID;
    [JsonProperty] public ZylAbilitiesSendDevice deviceID;

    public ZylAbilitiesAttackParamValue(ZylAbilitiesSendDevice device, int sender, int ability) : this() =>
        (deviceID, playerID, skillID) = (device, sender, ability);
}

/// <summary>The infrared emitters.</summary>
public enum ZylAbilitiesSendDevice { MidInfrared = 1, LeftInfrared = 2, RightInfrared = 4 }

/// <summary>A colour and a pattern for some of the lights.</summary>
public sealed class ZylLEDColorParamValue : ZylParamValue
{
    [JsonProperty] public ZylLEDDeviceIDMask deviceID;
    [JsonProperty] public ZylLEDFlashMode flashMode;
    [JsonProperty] public ZylLEDControlMode controlMode;
    [JsonProperty] public byte R, G, B, loopCount;
    [JsonProperty] public ushort time1, time2;
}

/// <summary>The groups of lights.</summary>
[Flags]
public enum ZylLEDDeviceIDMask
{
    ArmorBack = 1,
    ArmorFront = 2,
    ArmorLeft = 4,
    ArmorRight = 8,
    HeadLeft = 16,
    HeadRight = 32,
    WaterGun = 64,
    BloodStick = 128,
    All = 255,
}

/// <summary>The patterns of a light.</summary>
public enum ZylLEDFlashMode { AlwaysOff, AlwaysOn, Breath, Flash }

/// <summary>What a light tells.</summary>
public enum ZylLEDControlMode { Normal, Dead, AttackByWaterBullet, AttackByInfread, AttackByHand, SendInfread, ArmorSetting, Dynamic }
