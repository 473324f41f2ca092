using System.Globalization;

namespace Wheelhouse.Frame;

/// <summary>The texts that users read, by key, in the current language.</summary>
public sealed class Languages
{
    ZylLanguageType mCurrentLanguageType;
    BaseData? mRootData;
    (ZylLanguageType Language, BaseData? Table)? mOther;
    Action? mListeners;
    bool mDebug;

    static Languages It => Application.Current.Part<Languages>();

    static string mLanguageFileRootPath => Path.Combine(Common.GetPersistentDataPath, "i18n");

    /// <summary>Called after the language has changed. Texts that stand on the screen by their key have followed by then.</summary>
    public static event Action? mListener { add => It.mListeners += value; remove => It.mListeners -= value; }

    public static ZylLanguageType CurrentLanguageType => It.mCurrentLanguageType;

    /// <summary>A switch of the developers' tools; texts are found as always.</summary>
    public static bool i18nDebug { get => It.mDebug; set => It.mDebug = value; }

    /// <summary>Where its texts can't be had, the language stays that of the texts there are.</summary>
    public static void SetCurrentLanguageType(ZylLanguageType type)
    {
        var before = It.mCurrentLanguageType;
        It.mCurrentLanguageType = type;
        if (!LoadLanguageFile() && It.mRootData is not null) It.mCurrentLanguageType = before;
        ChangeLanguage(It.mCurrentLanguageType);
    }

    /// <summary>Tells the texts on the screen, then the listeners, that the language has changed.</summary>
    public static void ChangeLanguage(ZylLanguageType lanType)
    {
        Application.Current.Scene.SetLanguage(Culture(lanType), GetTextByKey);
        It.mListeners?.Invoke();
    }

    /// <summary>
    /// Reads the current language's table from the user's folder, or the program's own. Without a good one, the table before it stays.
    /// </summary>
    public static bool LoadLanguageFile()
    {
        if (ReadTable(It.mCurrentLanguageType) is not { } table) return false;
        It.mRootData = table;
        return true;
    }

    /// <summary>A key that has no text shows itself.</summary>
    public static string GetTextByKey(string key)
    {
        if (It.mRootData is null) LoadLanguageFile();
        return Find(It.mRootData, key, It.mCurrentLanguageType);
    }

    /// <summary>The text of a key in any language, such as the one that the robot speaks.</summary>
    public static string GetTextByKey(string key, ZylLanguageType language)
    {
        if (language == It.mCurrentLanguageType) return GetTextByKey(key);
        if (It.mOther?.Language != language) It.mOther = (language, ReadTable(language));
        return Find(It.mOther.Value.Table, key, language);
    }

    /// <summary>
    /// A number with the current language's decimal sign. Instruments, clocks and logs write numbers the same way in all languages.
    /// </summary>
    public static string Number(float value, string format) =>
        value.ToString(format, CultureInfo.GetCultureInfo(Culture(It.mCurrentLanguageType)));

    static BaseData? ReadTable(ZylLanguageType language)
    {
        string path = Path.Combine(mLanguageFileRootPath, $"{language}.csv");
        if (!File.Exists(path))
        {
            Debuger.LogWarning($"无法找到语言脚本[{path}]！");
            path = Path.Combine(Common.GetStreamingAssetsPath, "i18n", $"{language}.csv");   // it couldn't be copied, as to a full disk
        }
        var table = new BaseData("LanguagesData", Application.Version);
        try
        {
            CSVTool.LoadCsv2WithPath(table, path);
        }
        catch (Exception exception)
        {
            Debuger.LogError($"{path}: {exception.Message}");
            return null;
        }
        return table;
    }

    public static bool HasText(string key) =>
        It.mRootData?.FindChild(key.Replace('_', '-'), It.mCurrentLanguageType.ToString()) is not null;

    static string Find(BaseData? table, string key, ZylLanguageType language)
    {
        key = key.Replace('_', '-');
        if (table?.FindChild(key, language.ToString()) is not { } node)
        {
            Debuger.LogWarning($"在语言脚本中无法找到Key[{key}] Language[{language}]！");
            return $"key:{key}";
        }
        string text = node.GetValue<string>().Replace("@n", "\n");
        // Lines of Chinese and Japanese break between characters, not at the spaces round foreign words.
        return language is ZylLanguageType.zh or ZylLanguageType.zhHant or ZylLanguageType.ja ? text.Replace(' ', '\u00A0') : text;
    }

    /// <summary>Robots number English 0 and Chinese 1, the rest as we do.</summary>
    public static ZylLanguageType AppLanguageType2RobotLanguageType(ZylLanguageType language) => language switch
    {
        ZylLanguageType.zh => ZylLanguageType.en,
        ZylLanguageType.en => ZylLanguageType.zh,
        _ => language,
    };

    public static ZylLanguageType RobotLanguageType2AppLanguageType(ZylLanguageType language) =>
        AppLanguageType2RobotLanguageType(language);

    /// <summary>What fonts call the language: shared Chinese characters look different in each.</summary>
    static string Culture(ZylLanguageType language) => language switch
    {
        ZylLanguageType.zh => "zh-CN",
        ZylLanguageType.zhHant => "zh-TW",
        _ => language.ToString(),
    };
}
