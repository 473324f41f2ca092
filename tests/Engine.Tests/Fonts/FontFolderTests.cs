/*
 * Checks FontFolder with the fonts it finds by itself: coverage of languages, widths, glyph
 * pictures, icons, and what happens without any fonts. Glyphs are compared as strings made by
 * Picture, so that two characters, or one character in two languages, can be told apart by what is
 * drawn. Each test case has its own FontFolder, since tests change its Language, and any problem
 * it reports fails the test at once.
 */
using System.Text;
using Engine.Fonts;

namespace Engine.Tests.Fonts;

public class FontFolderTests
{
    /// <summary>
    /// Icons is left out, as it holds pictures found by name and not letters.
    /// </summary>
    static readonly Font[] texts = [Font.Regular, Font.Medium, Font.SemiBold, Font.Bold, Font.Display];

    readonly FontFolder fonts = new(problem => Assert.Fail(problem));

    [Theory]
    [InlineData("en", "The robot doesn’t answer. Move closer – then “try again” (12 %)…")]
    [InlineData("de", "Größe, Übung, Äpfel, Öl: „Fährt rückwärts“")]
    [InlineData("es", "¿Dónde está el niño? ¡Acércate e inténtalo de nuevo, pingüino!")]
    [InlineData("fr", "Où êtes-vous ? « Ça roule », l’œuvre de Noël à l’âge naïf")]
    [InlineData("ru", "Съешь ещё этих мягких французских булок, да выпей чаю. № 5")]
    [InlineData("zh-CN", "机器人没有响应。请靠近一些再重试（“麦克纳姆轮”）！")]
    [InlineData("zh-TW", "機器人沒有回應。請靠近一點再重試「麥克納姆輪」！")]
    [InlineData("ja", "ロボットが応答しません。近づいて、もう一度試してください。")]
    [InlineData("ko", "로봇이 응답하지 않아요. 가까이 가서 다시 시도하세요.")]
    public void Every_language_can_be_written_in_every_weight(string language, string text)
    {
        fonts.Language = language;
        foreach (Font font in texts)
        {
            // U+10FFFF is no character, so its picture is whatever stands in for a missing one. A
            // letter that looks the same is missing from the font.
            string unknown = Picture(font, 0x10FFFF);
            Assert.All(text.EnumerateRunes().Where(c => !Rune.IsWhiteSpace(c)), c => Assert.NotEqual(unknown, Picture(font, c.Value)));
            // Blanks have no picture and were skipped above, but they still have to move the pen.
            Assert.All(text.EnumerateRunes(), c => Assert.True(fonts.Advance(font, c.Value) > 0));
        }
    }

    [Theory]
    [InlineData(Font.Regular, 'H', 2084f / 2816)]
    [InlineData(Font.Display, 'H', 1401f / 2048)]
    [InlineData(Font.Regular, '机', 1)]
    [InlineData(Font.Bold, '机', 1)]
    [InlineData(Font.Regular, '한', 0.92f)]
    [InlineData(Font.Regular, '\n', 0)]
    [InlineData(Font.Regular, '\uFE0F', 0)] // follows ❤ in names that people type on a phone
    public void Widths_are_parts_of_the_font_size(Font font, int character, float width) =>
        Assert.Equal(width, fonts.Advance(font, character), 5);

    [Fact]
    public void Known_widths_cost_no_memory()
    {
        const string text = "Robot Робот 机器人";
        float Width() { float sum = 0; foreach (char c in text) sum += fonts.Advance(Font.Regular, c); return sum; }
        // The first pass may load fonts and remember widths. Only the second is measured, and it
        // must give the same sum without a new byte.
        float first = Width();
        long before = GC.GetAllocatedBytesForCurrentThread();
        float second = Width();
        long after = GC.GetAllocatedBytesForCurrentThread();
        Assert.Equal((first, before), (second, after));
    }

    [Fact]
    public void Shared_characters_take_the_form_of_the_language()
    {
        // The spread runs the query at once, so each picture is drawn while its own language is
        // set, before "de" is chosen below.
        string[] forms = [.. new[] { "zh-CN", "zh-TW", "ja", "ko" }.Select(language =>
        {
            fonts.Language = language;
            return Picture(Font.Regular, '返');
        })];
        Assert.Equal(4, forms.Distinct().Count());
        fonts.Language = "de";
        // A language without a form of its own for the character gets that of zh-CN.
        Assert.Equal(forms[0], Picture(Font.Regular, '返'));
    }

    [Fact]
    public void Pictures_stand_on_the_baseline_and_move_by_parts_of_a_pixel()
    {
        // Capitals of Inter are 2048 of 2816 units high: 16 pixels at size 22.
        GlyphPicture capital = fonts.Draw(Font.Regular, 'H', 22, 0)!, low = fonts.Draw(Font.Regular, 'p', 22, 0)!;
        // 22 / 2816 × 2048 = 16. Top equal to Height means that the letter ends on the baseline.
        Assert.Equal((16, 16), (capital.Top, capital.Height));
        // The p starts lower than a capital and is higher than its Top, so part of it hangs below
        // the baseline.
        Assert.True(low.Top < 16 && low.Height > low.Top);
        Assert.Null(fonts.Draw(Font.Regular, ' ', 22, 0));

        // Half a pixel of shift must move the centre of the ink by half a pixel, give or take
        // 0.05.
        Assert.Equal(0.5, Middle(fonts.Draw(Font.Regular, 'o', 22, 0.5f)!) - Middle(fonts.Draw(Font.Regular, 'o', 22, 0)!), 0.05);
    }

    [Fact]
    public void Icons_have_names()
    {
        int icon = fonts.Icon("wifi");
        Assert.NotEqual(icon, fonts.Icon("trophy"));
        Assert.Equal(1, fonts.Advance(Font.Icons, icon));
        Assert.NotNull(fonts.Draw(Font.Icons, icon, 34, 0));

        // 0 stands for an unknown icon, and drawing it gives null instead of an exception.
        Assert.Equal(0, fonts.Icon("no such icon"));
        Assert.Null(fonts.Draw(Font.Icons, 0, 34, 0));
    }

    [Fact]
    public void Missing_fonts_are_reported_once_and_texts_do_without()
    {
        List<string> reports = [];
        FontFolder none = new(reports.Add, Path.Combine(AppContext.BaseDirectory, "no such folder"));
        foreach (Font font in Enum.GetValues<Font>())
        {
            // Even without a font the ascent stays above zero, while characters have no width and
            // no picture.
            Assert.True(none.Metrics(font).Ascent > 0);
            Assert.Equal(0, none.Advance(font, '机'));
            Assert.Null(none.Draw(font, 'A', 20, 0));
        }
        Assert.Equal(0, none.Icon("wifi"));
        // One report in all, although every font was asked for three things and an icon was looked
        // up as well.
        Assert.Single(reports);
    }

    /// <summary>
    /// Left is not part of the string, so glyphs that differ only in it count as equal. A glyph
    /// without a picture gives an empty string.
    /// </summary>
    string Picture(Font font, int character) =>
        fonts.Draw(font, character, 40, 0) is { } picture ? $"{picture.Width} {picture.Top} {Convert.ToHexString(picture.Coverage)}" : "";

    /// <summary>The middle of what is drawn, from the pen to the right.</summary>
    static double Middle(GlyphPicture picture)
    {
        double sum = 0, weight = 0;
        for (int i = 0; i < picture.Coverage.Length; i++)
        {
            // i % Width is the column, and 0.5 leads to the middle of its pixel. With Left 1 and
            // two equally dark columns the result is (1.5 + 2.5) / 2 = 2. A picture without ink
            // would give NaN.
            sum += picture.Coverage[i] * (picture.Left + i % picture.Width + 0.5);
            weight += picture.Coverage[i];
        }
        return sum / weight;
    }
}
