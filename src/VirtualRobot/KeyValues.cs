/*
 * Holds the JSON with which the robot's keys start, and the lists by which KeyStore tells of a
 * link. KeyStore calls Start when it reads a key that has no value yet and keeps what it gets;
 * Push asks IsOver whether a value may be kept at all. Connections are the keys answered with No
 * while the link is down, and First gives the order of reports once it is up. First takes in
 * Connections, and static fields are filled in the order of the text, so Connections must stay
 * above it.
 */
using Wheelhouse.Bridge;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>What the robot answers to each key when it starts.</summary>
static class KeyValues
{
    /// <summary>The robot's Wi-Fi network.</summary>
    public const string Network = "Wheelhouse-4F21";

    /// <summary>
    /// Whole JSON records, because KeyStore.Reply puts them into its answer without quotes of its
    /// own. KeyStore also compares values as text, so another spelling of the same record, even by
    /// one space, would count as a change and be told to the listeners. Yes starts the connections,
    /// and No takes their place in what is told while the link is down.
    /// </summary>
    public const string No = """{"value":false}""", Yes = """{"value":true}""";

    /// <summary>
    /// The two dollar signs make single braces plain text and double ones a place to fill, which
    /// gives {"value":"00.06.0100"}. Each firmware row below uses Version, and Release is built
    /// from the same Firmware, so a change here keeps the keys and the description in step.
    /// </summary>
    const string Firmware = "00.06.0100", Version = $$"""{"value":"{{Firmware}}"}""";
    /// <summary>
    /// Shared by the forward, backward and lateral limits. Its default of 1.5 equals the value with
    /// which those three speeds start, and that value lies between 0.5 and 3.0; whoever changes one
    /// should look at the other.
    /// </summary>
    const string Speed = """{"defaultValue":1.5,"minValue":0.5,"maxValue":3.0}""";
    /// <summary>
    /// Shared by the four slope settings, two for speeding up and two for braking, whose own rows
    /// start at the same 50.0, within the bounds of 10 and 100.
    /// </summary>
    const string Slope = """{"defaultValue":50.0,"minValue":10.0,"maxValue":100.0}""";

    /// <summary>The description of the firmware that the robot runs. A real one begins with a signature.</summary>
    public const string Release = $"""
        Wheelhouse
        <zyl><device id="pz284"><firmware><release version="{Firmware}" from=""/></firmware></device></zyl>
        """;

    /// <summary>All that is "false" while there is no link.</summary>
    public static readonly ZylKeys[] Connections =
    [
        ZylAirLinkConnection, ZylVyrmekSystemConnection, ZylGimbalConnection, ZylMainControllerConnection, ZylCameraConnection,
        ZylVyrmekInfraredGunConnection,
    ];

    /// <summary>
    /// What is told first of a new link, in this order. The way of linking comes twice: the page where one waits for the robot
    /// takes the first report for an old one and closes at the second.
    /// </summary>
    public static readonly ZylKeys[] First =
    [
        .. Connections, ZylWiFiLinkMode, ZylWiFiLinkMode, ZylVyrmekSystemWorkingDevices, ZylVyrmekSystemExceptions,
        ZylCameraSDCardIsInserted, ZylCameraSDCardHasError, ZylCameraSDCardRemaingSpaceInMB, ZylCameraSDCardAvailablePhotoCount,
        ZylCameraSDCardAvailableRecordingTimeInSeconds, ZylVyrmekBatteryPowerPercent, ZylVyrmekSystemSpeakerVolumn,
        ZylVyrmekSystemTotalHP, ZylVyrmekSystemCurrentHP,
    ];

    /// <summary>
    /// All keys whose start isn't an empty record. Null stands for what happens and is over, so that nobody hears of it later.
    /// </summary>
    static readonly Dictionary<ZylKeys, string?> known = new()
    {
        // Camera
        [ZylCameraConnection] = Yes,
        [ZylCameraFirmwareVersion] = Version,
        [ZylCameraDigitalZoomFactor] = """{"value":100}""",
        [ZylCameraHasMainCamera] = Yes,
        [ZylCameraSDCardIsInserted] = Yes,
        [ZylCameraSDCardTotalSpaceInMB] = """{"value":30436}""",
        [ZylCameraSDCardRemaingSpaceInMB] = """{"value":21870}""",
        [ZylCameraSDCardAvailablePhotoCount] = """{"value":7290}""",
        [ZylCameraSDCardAvailableRecordingTimeInSeconds] = """{"value":14580}""",

        // Chassis
        [ZylMainControllerConnection] = Yes,
        [ZylMainControllerFirmwareVersion] = Version,
        [ZylMainControllerLoaderVersion] = Version,
        [ZylMainControllerMaxSpeedForward] = """{"value":1.5}""",
        [ZylMainControllerMaxSpeedBackward] = """{"value":1.5}""",
        [ZylMainControllerMaxSpeedLateral] = """{"value":1.5}""",
        [ZylMainControllerSlopeY] = """{"value":50.0}""",
        [ZylMainControllerSlopeX] = """{"value":50.0}""",
        [ZylMainControllerSlopeBreakY] = """{"value":50.0}""",
        [ZylMainControllerSlopeBreakX] = """{"value":50.0}""",
        [ZylMainControllerMaxSpeedForwardConfig] = Speed,
        [ZylMainControllerMaxSpeedBackwardConfig] = Speed,
        [ZylMainControllerMaxSpeedLateralConfig] = Speed,
        [ZylMainControllerSlopSpeedYConfig] = Slope,
        [ZylMainControllerSlopSpeedXConfig] = Slope,
        [ZylMainControllerSlopBreakYConfig] = Slope,
        [ZylMainControllerSlopBreakXConfig] = Slope,
        [ZylVyrmekMainControllerIMUCalibrationCurrSide] = """{"curr_side":1}""",
        [ZylVyrmekChassisMode] = """{"current_mode":16}""",
        [ZylESCFirmwareVersion1] = Version,
        [ZylESCFirmwareVersion2] = Version,
        [ZylESCFirmwareVersion3] = Version,
        [ZylESCFirmwareVersion4] = Version,

        // Gimbal, blaster and armour
        [ZylGimbalConnection] = Yes,
        [ZylGimbalESCFirmwareVersion] = Version,
        [ZylGimbalFirmwareVersion] = Version,
        [ZylVyrmekWaterGunFirmwareVersion] = Version,
        [ZylVyrmekWaterGunShootFrequency] = null,
        [ZylVyrmekInfraredGunConnection] = Yes,
        [ZylVyrmekInfraredGunFirmwareVersion] = Version,
        [ZylVyrmekInfraredGunShootFrequency] = null,
        [ZylArmorFirmwareVersion1] = Version,
        [ZylArmorFirmwareVersion2] = Version,
        [ZylArmorFirmwareVersion3] = Version,
        [ZylArmorFirmwareVersion4] = Version,
        [ZylArmorFirmwareVersion5] = Version,
        [ZylArmorFirmwareVersion6] = Version,
        [ZylArmorUnderAttack] = null,

        // System
        [ZylVyrmekSystemConnection] = Yes,
        [ZylVyrmekSystemFirmwareVersion] = Version,
        [ZylVyrmekSystemCANFirmwareVersion] = Version,
        [ZylVyrmekSystemScratchFirmwareVersion] = Version,
        [ZylVyrmekSystemSerialNumber] = """{"value":"WH0000004F21"}""",
        [ZylVyrmekSystemUnderAbilitiesAttack] = null,
        [ZylVyrmekSystemGameColorConfig] = """{"R":25,"G":200,"B":185}""",
        [ZylVyrmekSystemDebugLog] = null,
        [ZylVyrmekSystemSoundEnabled] = Yes,
        [ZylVyrmekSystemLeftHeadlightBrightness] = """{"value":100}""",
        [ZylVyrmekSystemRightHeadlightBrightness] = """{"value":100}""",
        [ZylVyrmekSystemScratchCallback] = null,
        [ZylVyrmekSystemForesightPosition] =
            """{"zoomInPositionX":5000,"zoomInPositionY":5000,"zoomOutPositionX":5000,"zoomOutPositionY":5000}""",
        [ZylVyrmekSystemCurrentHP] = """{"value":100.0}""",
        [ZylVyrmekSystemTotalHP] = """{"value":100.0}""",
        // Every module but arm and claw
        [ZylVyrmekSystemWorkingDevices] =
            """{"list":[256,260,768,778,788,789,790,791,1024,5888,5889,6145,6146,6147,6148,6149,6150]}""",
        [ZylVyrmekSystemTaskStatus] = null,
        [ZylVyrmekSystemSafeMode] = """{"value":2}""",
        [ZylVyrmekSystemScratchExecuteState] = null,
        [ZylVyrmekSystemSightBeadPosition] = """
            {"zoomInSightBeadPositionX":5000,"zoomInSightBeadPositionY":5000,
            "zoomOutSightBeadPositionX":5000,"zoomOutSightBeadPositionY":5000}
            """,
        [ZylVyrmekSystemSpeakerVolumn] = """{"value":60}""",
        [ZylVyrmekSystemChassisSpeedLevel] = """{"value":2}""",
        [ZylVyrmekSystemIsEncryptedFirmware] = Yes,
        [ZylVyrmekSystemScratchErrorInfo] = null,
        [ZylVyrmekSystemScratchOutputInfo] = null,

        // Vision
        [ZylVisionFirmwareVersion] = Version,
        [ZylVisionARParameters] = null,
        [ZylVisionDebugRect] = null,
        [ZylVisionLaserPosition] = null,
        [ZylPerceptionFirmwareVersion] = Version,
        [ZylPerceptionMarkerResult] = null,

        // Links
        [ZylAirLinkConnection] = Yes,
        [ZylAirLinkSignalQuality] = """{"value":60}""",
        [ZylWiFiLinkFirmwareVersion] = Version,
        [ZylWiFiLinkSSID] = $$"""{"value":"{{Network}}"}""",
        [ZylWiFiLinkPassword] = """{"value":"12345678"}""",
        [ZylWiFiLinkAvailableChannelNumbers] = """{"channels":[36,40,44,48,149,153,157,161,165]}""",
        [ZylWiFiLinkCurrentChannelNumber] = """{"value":149}""",

        // Battery
        [ZylVyrmekBatteryFirmwareVersion] = Version,
        [ZylVyrmekBatteryPowerPercent] = """{"value":86}""",
    };

    /// <summary>
    /// Only a row that holds null counts. For a key without a row the lookup also leaves json null,
    /// but TryGetValue is false, so the answer is false and KeyStore keeps its values.
    /// ZylArmorUnderAttack is over as soon as it is told; ZylGimbalAttitude has no row and is kept.
    /// Were a blow kept as well, TellLink would report it again to a listener at the next link.
    /// </summary>
    public static bool IsOver(ZylKeys key) => known.TryGetValue(key, out string? json) && json is null;

    /// <summary>
    /// A row wins even when it holds null, so a key for passing events doesn't fall through to an
    /// empty record. Without a row, a blank object of the key's data type is encoded, as for
    /// ZylGimbalAttitude; that type must derive from ZylParamValue and have a constructor without
    /// parameters, or this throws. A key with no known type gives null, which KeyStore.Answer turns
    /// into the error NoValue while the link is up. KeyStore can't store a null, so it asks here
    /// again at the next read.
    /// </summary>
    public static string? Start(ZylKeys key) => known.TryGetValue(key, out string? json) ? json
        : ZylKeyHelper.GetKeyProperty(key)?.DataType is { } type ? ((ZylParamValue)Activator.CreateInstance(type)!).Encode() : null;
}
