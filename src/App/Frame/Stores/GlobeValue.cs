using Engine;

namespace Wheelhouse.Frame;

/// <summary>The few values that many parts of the program read without knowing who sets them.</summary>
public sealed class GlobeValue
{
    bool isSimulator, isInLab, isInGuidanceState, isInUpgrading, isMotorAddressing;
    bool? isRoomSimulator;
    int notchHeight, versionComparison, battleVersion = 1;

    readonly Color[] robotColors =
    [
        new(200, 0, 0), new(0, 238, 139), new(255, 30, 0), new(40, 140, 0),
        new(0, 0, 255), new(190, 0, 255), new(255, 95, 0), new(255, 15, 80),
    ];

    readonly Color[] playerColors =
    [
        new(255, 1, 0), new(20, 255, 247), new(255, 126, 0), new(38, 226, 86),
        new(0, 85, 255), new(190, 60, 255), new(255, 220, 0), new(255, 37, 120),
    ];

    static GlobeValue It => Application.Current.Part<GlobeValue>();

    /// <summary>
    /// Whether the simulated robot was chosen to stand in for the real one. Lab and battles may know better: which robot is driven,
    /// <c>ControllerFactory</c> says.
    /// </summary>
    public static bool IsSimulator { get => It.isSimulator; set => It.isSimulator = value; }

    /// <summary>What the host of the battle has chosen for all machines in its room; null outside one.</summary>
    public static bool? IsRoomSimulator { get => It.isRoomSimulator; set => It.isRoomSimulator = value; }

    /// <summary>Whether the lab is open.</summary>
    public static bool IsInLab { get => It.isInLab; set => It.isInLab = value; }

    /// <summary>Whether the first-run setup is under way.</summary>
    public static bool IsInGuidanceState { get => It.isInGuidanceState; set => It.isInGuidanceState = value; }

    /// <summary>Whether a robot's firmware is being upgraded.</summary>
    public static bool IsInUpgrading { get => It.isInUpgrading; set => It.isInUpgrading = value; }

    /// <summary>Whether the motors are being given their places.</summary>
    public static bool IsMotorAddressing { get => It.isMotorAddressing; set => It.isMotorAddressing = value; }

    /// <summary>How the lights of the players' robots shine, by the players' colour numbers. Entries may be replaced.</summary>
    public static Color[] CommonRobotColors => It.robotColors;

    /// <summary>The players' colours on the screen, where lights' colours would look wrong.</summary>
    public static Color[] CommonPlayerUIColors => It.playerColors;

    /// <summary>The height that a notch takes off the display.</summary>
    public static int NotchHeight { get => It.notchHeight; set => It.notchHeight = value; }

    /// <summary>Whether robot and program fit: -1 when the robot's firmware is too new for this program, 1 when it is too old.</summary>
    public static int VersionComparison { get => It.versionComparison; set => It.versionComparison = value; }

    /// <summary>The version by which battle rooms match: only those with the same number can be joined.</summary>
    public static int BattleVersion { get => It.battleVersion; set => It.battleVersion = value; }
}
