using System.Globalization;

namespace Wheelhouse.Frame;

/// <summary>The user's settings, by group and key.</summary>
public sealed class SettingManager : DataStore<SettingManager>
{
    readonly StoreFile file;

    public SettingManager() : base(Defaults()) => file = AddFile("Setting.xml");

    public static void LoadSettingFormXML() => It.file.Load();

    public static void SaveSettingToXML() => It.file.Save();

    static BaseData Defaults() => new("SettingData", Application.Version,
        new("Control", 0,
        [
            new("Controller", 0),   // the input in use, whose number ends the keys of its sensitivities
            .. Enumerable.Range(0, 4).SelectMany(Sensitivities),
            new("ChassisMoveFSpeed", 1.5f),
            new("ChassisMoveBSpeed", 1.5f),
            new("ChassisMoveACCSpeed", 50f),
            new("ChassisMoveBrakeACCSpeed", 50f),
            new("ChassisLandMoveSpeed", 1.5f),   // "Land" is sideways
            new("ChassisLandMoveACCSpeed", 50f),
            new("ChassisLandMoveBrakeACCSpeed", 50f),
            new("SafeMode", false),
            new("Gyro", false),
            new("GyroSensitivity", 50),
            new("ForceTouch", false),
            new("ForceTouchSensitivity", 3),
            new("HandheldVibrate", false),
        ]),
        new("Display", 0,
            new("APPQuatily", 0),   // 0 to 2
            new("FPVEffect", true),
            new("ReticleType", 1),   // 0 round, 1 cross
            new("RobotColor", "#000000"),
            new("VideoResolution", 1),
            new("AntiFlashing", true),
            new("Audio", true),
            new("AssistedDriving", false),
            new("FPVFullDisplay", false),
            new("FPVGimbalScaleEnable", false),
            new("ColorR", 0.15f),
            new("ColorG", 0.89f),
            new("ColorB", 0.5f)),
        new("System", 0,
            new("Language", SystemLanguage()),
            new("GPS", true),
            new("ZuvIdiriDavu", false),   // sends what device this is
            new("ProductImprove", false)),
        new("Battle", 0,
            new("BattleSkillA", 1101),
            new("BattleSkillB", 1102)));

    static IEnumerable<BaseData> Sensitivities(int controller) =>
    [
        new($"SensitivityMode{controller}", 0),   // 1: the user's own values, kept as "Custom", are in force
        new($"MoveFBSensitivityCustom{controller}", 35),
        new($"MoveLRSensitivityCustom{controller}", 35),
        new($"GimbalYawSensitivityCustom{controller}", 50),
        new($"GimbalPitchSensitivityCustom{controller}", 40),
        new($"MoveFBSensitivity{controller}", 35),
        new($"MoveLRSensitivity{controller}", 35),
        new($"GimbalYawSensitivity{controller}", 50),
        new($"GimbalPitchSensitivity{controller}", 40),
    ];

    /// <summary>The nearest of our languages: "zh-TW" leads over "zh-Hant" to "zhHant", "de-AT" to "de".</summary>
    static string SystemLanguage()
    {
        string[] languages = ["zh", "zhHant", "ja", "de", "es", "ko", "fr", "ru"];
        for (var culture = CultureInfo.CurrentUICulture; culture.Name != ""; culture = culture.Parent)
        {
            string name = culture.Name.Replace("-", "");
            if (languages.Contains(name)) return name;
        }
        return "en";
    }
}
