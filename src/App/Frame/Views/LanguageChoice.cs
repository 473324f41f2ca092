namespace Wheelhouse.Frame;

/// <summary>The prompts in which a language is chosen.</summary>
public static class LanguageChoice
{
    public static string NameKey(ZylLanguageType language) => $"setting_language_type_{language}";

    public static void Choose(
        ZylLanguageType[] among, ZylLanguageType current, string title, Action<ZylLanguageType> chosen, Func<bool>? until = null) =>
        InfoShow.ShowMultiSelectPrompt([.. among.Select(static language => Languages.GetTextByKey(NameKey(language)))],
            Array.IndexOf(among, current), index => chosen(among[index]), title: Languages.GetTextByKey(title), until: until);

    /// <summary>Asks for the application's own language, which is then in force and stored.</summary>
    public static void Ask(Action? changed = null) =>
        Choose(Enum.GetValues<ZylLanguageType>(), Languages.CurrentLanguageType, "setting_system_language_popup_title", language =>
        {
            Languages.SetCurrentLanguageType(language);
            UserSettings.Language.Value = Languages.CurrentLanguageType.ToString();
            changed?.Invoke();
        });
}
