/*
 * Checks the texts in which names, room announcements, results and parameters travel between
 * machines, and the order in which Arena scores are ranked. Writing and reading are tested against
 * each other and against fixed texts, since both ends must agree to the character. Damaged input
 * must be refused or cut back to its whole entries.
 */
using System.Globalization;
using App.Tests.Frame;
using Wheelhouse.Battle;

namespace App.Tests.Battle;

/// <summary>The texts that machines exchange, and the Arena's order.</summary>
public class BattleTextTests : FrameTest
{
    const string Defaults = "3,1.5,2.5,3,3,3,3,6,2,100,10,-50,130,3000,1000,1,1,1,1";

    /// <summary>
    /// Separators and control characters become underscores, and 16 characters are kept. The emoji
    /// takes two, the 16th and 17th, so it goes entirely rather than being split.
    /// </summary>
    [Theory]
    [InlineData("a@@@b,c/d\0\n", "a___b_c_d__")]
    [InlineData("Seventeen letters", "Seventeen letter")]
    [InlineData("Fifteen letters😀", "Fifteen letters")]
    public void A_name_can_break_no_text(string name, string safe) => Assert.Equal(safe, BattleText.SafeName(name));

    /// <summary>
    /// The fifth field says how many pairs follow the eighth: 2 fits a, 1, b, 2, while 3 doesn't.
    /// Text after the zero character is ignored.
    /// </summary>
    [Theory]
    [InlineData("ip@@@A@@@Arena@@@0@@@2@@@6@@@True@@@0@@@a@@@1@@@b@@@2@@@g@@@1@@@\0rest", true)]
    [InlineData("ip@@@A@@@Arena@@@0@@@3@@@6@@@True@@@0@@@a@@@1@@@b@@@2@@@g@@@1@@@\0", false)]
    [InlineData("ip@@@A@@@Arena@@@0@@@-1@@@6@@@True@@@0@@@g@@@1@@@\0", false)]
    [InlineData("ip@@@A@@@Arena@@@0@@@0@@@6@@@yes@@@0@@@g@@@1@@@\0", false)]
    [InlineData("ip@@@A@@@Arena@@@0@@@0@@@6@@@True@@@0@@@g@@@1", false)]
    [InlineData("ip@@@", false)]
    public void Only_a_whole_announcement_is_read(string text, bool whole) => Assert.Equal(whole, RoomInfo.Parse(text) is not null);

    [Fact]
    public void Results_and_parameters_read_the_same_in_every_language()
    {
        // Under this culture 37.5 would be written with a comma, which also separates the
        // parameters, and -40 with another sign.
        CultureInfo.CurrentCulture = new CultureInfo("") { NumberFormat = { NumberDecimalSeparator = ",", NegativeSign = "−" } };
        try
        {
            ArenaResult[] results = [new(3, 3, 0, 2, "", 37.5f, 100, 0, 1, -40, 2), new(0, 0, 1, 0, "ID", 0, 0, 0, 0, 0, 1)];
            string text = TaggedFieldText.Write(results);
            Assert.StartsWith("ID[3]TeamID[3]AvatarID[0]ColorID[2]Name[]HP[37.5]DamageDone[100]Kill[0]Death[1]Score[-40]Rank[2]ID[0]",
                text);
            Assert.Equal(results, TaggedFieldText.Read<ArenaResult>(3, text));
            // Without its last bracket the second result is incomplete, and only the first is
            // returned.
            Assert.Equal(results[..1], TaggedFieldText.Read<ArenaResult>(2, text[..^1]));
            Assert.Equal(Defaults, new BattleParamEntity().GetSeriData());
            Assert.Equal(0.1f, BattleParamEntity.GetEntityFromData("0.1" + Defaults[1..]).RadomSkillCd);
        }
        finally { CultureInfo.CurrentCulture = CultureInfo.InvariantCulture; }
    }

    [Fact]
    public void A_damaged_parameter_text_is_refused()
    {
        ExpectErrors("长度为:20", "ParseSeriData Exception");
        Assert.Equal(Defaults, BattleParamEntity.GetEntityFromData("9," + Defaults).GetSeriData());
        // In turn: nothing, 18 values instead of 19, a first value that is no number, a last value
        // of 1.5, and one of 1000000000.
        foreach (string text in new[] { "", Defaults[..^2], "NaN" + Defaults[1..], Defaults + ".5", Defaults + "000000000" })
            Assert.Throws<FormatException>(() => BattleParamEntity.GetEntityFromData(text));
    }

    [Fact]
    public void Equal_points_go_to_more_knockouts_then_fewer_deaths_then_more_damage()
    {
        var weights = new BattleParamEntity();
        ArenaScore[] order = [new(2, 1, 250.7f), new(1, 2, 0), new(0, 0, 99), new(0, 0, 0), new(0, 1, 599)];
        // Two knockouts, one death and two full hundreds of damage give 200 - 50 + 20 = 170. The
        // last entry comes to 0 as -50 + 50.
        Assert.Equal([170, 0, 0, 0, 0], order.Select(score => score.Points(weights)));
        // Reversed first, because the sort is stable and would otherwise leave ties in the
        // expected order.
        Assert.Equal(order, order.Reverse().OrderByDescending(score => score.RankKey(weights)));
    }
}
