/*
 * Checks how Languages finds texts and writes numbers for the current language. Write puts a small
 * table for one language into the application's folder, and SetCurrentLanguageType then makes it
 * current. The tests cover lookup by key, the decimal sign, a table that can't be read and a text
 * for which no table was written.
 */
using Wheelhouse.Frame;

namespace App.Tests.Frame;

public class LanguagesTests : FrameTest
{
    void Write(ZylLanguageType language, string text)
    {
        Directory.CreateDirectory(PathOf("i18n"));
        File.WriteAllText(PathOf($"i18n/{language}.csv"), $"key,{language}\r\nmenu_quit,\"{text}\"\r\n");
    }

    [Theory]
    [InlineData(ZylLanguageType.en, "A B\nC")]
    [InlineData(ZylLanguageType.ja, "A\u00A0B\nC")]
    [InlineData(ZylLanguageType.ko, "A B\nC")]
    public void A_text_is_found_by_its_key_and_fits_its_language(ZylLanguageType language, string expected)
    {
        ExpectErrors("no-such-key");
        Write(language, "A B@nC");
        Languages.SetCurrentLanguageType(language);
        Assert.Equal(expected, Languages.GetTextByKey("menu_quit"));
        // A hyphen and an underscore in a key mean the same. The warning below shows the form with
        // hyphens, even though the key was asked for with underscores.
        Assert.Equal(expected, Languages.GetTextByKey("menu-quit"));
        Assert.Empty(Log);
        Assert.Equal("key:no-such-key", Languages.GetTextByKey("no_such_key"));
        Assert.Equal($"Warning: 在语言脚本中无法找到Key[no-such-key] Language[{language}]！", Assert.Single(Log));
    }

    [Theory]
    [InlineData(ZylLanguageType.en, "1.5")]
    [InlineData(ZylLanguageType.ko, "1.5")]
    [InlineData(ZylLanguageType.de, "1,5")]
    [InlineData(ZylLanguageType.es, "1,5")]
    [InlineData(ZylLanguageType.fr, "1,5")]
    [InlineData(ZylLanguageType.ru, "1,5")]
    public void A_number_has_the_decimal_sign_of_its_language(ZylLanguageType language, string expected)
    {
        Write(language, "A");
        Languages.SetCurrentLanguageType(language);
        // The format's point only marks the place of the decimal sign; the current language
        // supplies the sign itself.
        Assert.Equal(expected, Languages.Number(1.5f, "0.##"));
    }

    [Fact]
    public void Texts_on_the_screen_follow_and_stay_readable_without_a_table()
    {
        ExpectErrors("ko.csv");
        Write(ZylLanguageType.en, "Quit");
        Write(ZylLanguageType.de, "Beenden");
        // 0xEC begins a UTF-8 character of three bytes, and the file ends right after it, so the
        // table can't be decoded.
        File.WriteAllBytes(PathOf("i18n/ko.csv"), [.. "key,ko\r\nmenu_quit,"u8, 0xEC]);   // half a character
        var text = Scene.Root.AddChild("Quit").Add<Engine.Text>();
        text.Key = "menu_quit";
        List<string> heard = [];
        // Reads the text inside the listener, which shows that texts on the screen have changed
        // before listeners are called.
        Languages.mListener += () => heard.Add(text.Value);
        foreach (var language in new[] { ZylLanguageType.en, ZylLanguageType.de, ZylLanguageType.ko })
            Languages.SetCurrentLanguageType(language);
        // The failed change to Korean still calls the listeners, but language and text stay
        // German.
        Assert.Equal(["Quit", "Beenden", "Beenden"], heard);
        Assert.Equal(ZylLanguageType.de, Languages.CurrentLanguageType);
        Assert.StartsWith("Error", Assert.Single(Log));
    }

    [Fact]
    public void Texts_that_a_full_disk_has_no_room_for_are_read_from_the_program()
    {
        // No table is written beforehand, and the text is found all the same.
        Languages.SetCurrentLanguageType(ZylLanguageType.fr);
        Assert.Equal("Dossier de données non modifiable", Languages.GetTextByKey("data_folder_readonly_title"));
    }
}
