/*
 * Checks the CSV of texts of each language in turn. Read makes a dictionary of key and text from a
 * file, and English is read beside it as the model for the keys and for the placeholders in each
 * text. Words builds patterns that match whole words, while the Chinese, Japanese and Korean
 * patterns match anywhere in a text. Mistakes are gathered rather than thrown one by one, so a
 * single run names them all for its language.
 */
using System.Text.RegularExpressions;
using Wheelhouse.Frame;

namespace App.Tests.Frame;

/// <summary>Every text that users read, in all languages, against the rules that all of them share.</summary>
public class TextTests
{
    /// <summary>What is never written: battles hurt nobody, errors blame nobody, and there are four ways to control.</summary>
    static readonly Dictionary<ZylLanguageType, string> forbidden = new()
    {
        [ZylLanguageType.en] = Words("kill.*|die[sd]?|dead|death|enem.*|weapon.*|successful.*|invalid|oops|simply|just"
            + "|click.*|tap|taps|tapped|I|we|our|us|socket|timeout|null"),
        [ZylLanguageType.de] = Words("töte.*|tot|stirb.*|sterb.*|feind.*|waffe.*|erfolgreich.*|ungültig.*|hoppla|ups|einfach"
            + "|klick.*|tippe|tippen|ich|wir|uns|unser.*"),
        [ZylLanguageType.es] = Words("mata.*|muert.*|morir|enemig.*|arma|armas|correctamente|con éxito|inválid.*|simplemente"
            + "|clic|pulsa.*|toca|tocar|nosotros|nuestr.*"),
        [ZylLanguageType.fr] = Words("tue.*|tué.*|mort.*|mourir|ennemi.*|arme|armes|succès|invalide.*|oups|simplement"
            + "|cliqu.*|appuyez|je|nous|notre|nos"),
        [ZylLanguageType.ru] = Words("уби.*|умер.*|погиб.*|враг.*|враж.*|оружи.*|успешно|недействительн.*|упс|просто|клик.*"
            + "|нажм.*|нажать|я|мы|наш.*"),
        [ZylLanguageType.zh] = "杀|死|敌人|武器|成功|无效|哎呀|点击|点按|轻触|轻点|我们",
        [ZylLanguageType.zhHant] = "殺|死|敵人|武器|成功|無效|哎呀|點擊|點按|輕觸|輕點|我們",
        [ZylLanguageType.ja] = "殺|死|敵|武器|正常に|成功|無効|おっと|クリック|タップ|私|あなた",
        [ZylLanguageType.ko] = "죽|적군|무기|성공적|앗|클릭|탭하|우리|저희|당신",
    };

    /// <summary>Answers to "Who drives most?", which are the only texts where the user speaks.</summary>
    const string UsersOwnWords = "questionnaire-driver";

    /// <summary>
    /// Here .* stands for the rest of one word, not of the text, and the lookarounds demand whole
    /// words in upper or lower case: "tap" is found in "Tap here" but not in "tape", while "kill.*"
    /// also finds "killed".
    /// </summary>
    static string Words(string words) => $@"(?i)(?<!\w)({words.Replace(".*", @"\w*")})(?!\w)";

    static Dictionary<string, string> Read(ZylLanguageType language)
    {
        var data = new BaseData("Texts", "");
        CSVTool.LoadCsv2WithPath(data, Path.Combine(Common.GetStreamingAssetsPath, "i18n", $"{language}.csv"));
        return data.Children.ToDictionary(row => row.Key, row => row.FindChild(language.ToString())!.GetValue<string>());
    }

    /// <summary>
    /// Taken from the enum, so a new language is tested at once; it needs its CSV and an entry in
    /// forbidden, whose indexer throws when there is none.
    /// </summary>
    public static TheoryData<ZylLanguageType> All => [.. Enum.GetValues<ZylLanguageType>()];

    [Theory]
    [MemberData(nameof(All))]
    public void A_language_says_everything_in_the_voice_of_the_program(ZylLanguageType language)
    {
        var english = Read(ZylLanguageType.en);
        var texts = Read(language);
        Assert.NotEmpty(english);
        // Keys must agree in order as well as in content. This also makes the lookup english[key]
        // below certain to succeed.
        Assert.Equal(english.Keys, texts.Keys);
        List<string> mistakes = [];
        foreach (var (key, text) in texts)
        {
            void Check(bool good, string mistake) => mistakes.AddRange(good ? [] : [$"{key} {mistake}: {text}"]);
            Check(text.Trim() != "", "is empty");
            Check(key.StartsWith(UsersOwnWords, StringComparison.Ordinal) || !Regex.IsMatch(text, forbidden[language]),
                "says what is never written");
            // Marks come sorted, so "{0} {1}" equals "{1} {0}", but a mark used twice in English
            // and once here is a mistake.
            Check(Marks(text).SequenceEqual(Marks(english[key])), "has other places for values than in English");
            Check(!Regex.IsMatch(text, @"[""']|\.\.\.|  "), "has straight quotes, three dots or two spaces");
        }
        Assert.Empty(mistakes);
    }

    /// <summary>Places for values and line breaks; languages may bring them in another order.</summary>
    static IEnumerable<string> Marks(string text) => Regex.Matches(text, @"\{\w*\}|</?\w+[^>]*>|@n").Select(match => match.Value).Order();
}
