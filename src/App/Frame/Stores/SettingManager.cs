using System.Globalization;

namespace Wheelhouse.Frame;

/// <summary>The user's settings, by group and key.</summary>
public sealed class SettingManager : DataStore<SettingManager>
{
    readonly StoreFile file;

    public SettingManager() : base(Defaults()) => file = AddFile("Setting.xml");

    // The names by text serve UserSettings and the templates. They stand here again so that BannedSymbols.txt can keep others from them.
    public static new T GetValue<T>(params ReadOnlySpan<string> key) => DataStore<SettingManager>.GetValue<T>(key);

    public static new void SetValue(object value, params ReadOnlySpan<string> key) => DataStore<SettingManager>.SetValue(value, key);

    public static new IDataNode? GetSettingData(params ReadOnlySpan<string> key) => DataStore<SettingManager>.GetSettingData(key);

    public static void LoadSettingFormXML() => It.file.Load();

    public static void SaveSettingToXML() => Save(It.file);

    /// <summary>Brings back every default, without saving. The nodes stay, so whoever listens hears of it.</summary>
    public static void ResetAllSetting() => It.file.Reset(Defaults());

    /// <summary>Adds the sensitivities of one <see cref="ControllerType"/>, with their defaults, below a node.</summary>
    public static void ResetAllControlVaulueByType(BaseData pSettingdata, int pType) => pSettingdata.AddChildren(
        new($"SensitivityMode{pType}", 0),   // 1: the user's own values, kept as "Custom", are in force
        new($"MoveFBSensitivityCustom{pType}", 35),
        new($"MoveLRSensitivityCustom{pType}", 35),
        new($"GimbalYawSensitivityCustom{pType}", 50),
        new($"GimbalPitchSensitivityCustom{pType}", 40),
        new($"MoveFBSensitivity{pType}", 35),
        new($"MoveLRSensitivity{pType}", 35),
        new($"GimbalYawSensitivity{pType}", 50),
        new($"GimbalPitchSensitivity{pType}", 40));

    static BaseData Defaults() => new("SettingData", Application.Version,
        ControllerDefaults().AddChildren(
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
            new("HandheldVibrate", false)),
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

    static BaseData ControllerDefaults()
    {
        // The input in use, whose number ends the keys of its sensitivities
        var control = new BaseData("Control", 0, new BaseData("Controller", 0));
        foreach (var type in Enum.GetValues<ControllerType>()) ResetAllControlVaulueByType(control, (int)type);
        return control;
    }

    /// <summary>The nearest of our languages: "zh-TW" leads over "zh-Hant" to "zhHant", "de-AT" to "de".</summary>
    static string SystemLanguage()
    {
        for (var culture = CultureInfo.CurrentUICulture; culture.Name != ""; culture = culture.Parent)
            if (Enum.TryParse(culture.Name.Replace("-", ""), out ZylLanguageType language)) return $"{language}";
        return $"{ZylLanguageType.en}";
    }
}
