/*
 * Turns the recipes of SoundBook.Own into samples and measures them: length, loudness, peaks,
 * silent ends and the seam of loops. The finished samples are made once, in parallel, and shared
 * by the tests that go through all recipes. The tuned gains are instead measured on raw output of
 * the Synthesiser, and mistakes are provoked with a small book parsed from text.
 */
using System.Xml;
using System.Xml.Linq;
using Engine;
using Engine.Synthesis;
using Wheelhouse.Frame;

namespace App.Tests;

/// <summary>What the build makes of the recipes.</summary>
public class RecipeTests
{
    /// <summary>Everything but the music, which takes seconds.</summary>
    static readonly Dictionary<Recipe, double[]> made =
        SoundBook.Own.All.Where(r => r is not Tune).AsParallel().ToDictionary(r => r, r => r.Make());

    /// <summary>
    /// The tiny addend keeps the logarithm finite: a sample of 0 gives -240 dB and a sample of 1
    /// gives 0 dB.
    /// </summary>
    static double Decibels(double sample) => 20 * Math.Log10(Math.Abs(sample) + 1e-12);

    /// <summary>The gains that these sounds were tuned with by ear: they hold all timbres, slides, loops and the echo.</summary>
    [Theory]
    [InlineData("tap", 157, -13.1)]
    [InlineData("back", 135, -16.2)]
    [InlineData("shot", 125, -15.3)]
    [InlineData("heat_lock", 1015, -18.0)]
    [InlineData("enter", 1182, -17.4)]
    [InlineData("lose", 2840, -19.1)]
    [InlineData("motor", 2000, -28.5)]
    [InlineData("slip", 2000, -26.5)]
    public void Timbres_sound_as_they_were_tuned(string name, int length, double gain)
    {
        var book = SoundBook.Own;
        // Hums are looked up first and rendered as a loop of 2000 ms, which is why "motor" and
        // "slip" expect that length. Other names are rendered once, with their echo.
        var samples = book.Hums.TryGetValue(name, out var hum) ? Synthesiser.Loop(hum.Drones, 2000)
            : Synthesiser.Once(book.Sounds[name].Notes, book.Sounds[name].Echo);
        double loudness = hum is null ? Loudness.OfSound(samples) : Loudness.OfLoop(samples);
        // There are 48 samples to a millisecond, so 157 ms are 7536 samples.
        Assert.Equal(length, samples.Length / 48.0, 0.5);
        // The gain is what lifts or lowers the raw sound to its group: measured at -16.9 in a
        // group of -30, it would be -13.1.
        Assert.Equal(gain, (hum?.Group ?? book.Sounds[name].Group).Loudness - loudness, 0.06);
    }

    [Fact]
    public void Sounds_are_as_loud_as_their_group_and_neither_click_nor_clip()
    {
        foreach (var (recipe, samples) in made)
        {
            double loudness = recipe is Sound ? Loudness.OfSound(samples) : Loudness.OfLoop(samples);
            Assert.True(Math.Abs(loudness - recipe.Group.Loudness) < 0.1, $"{recipe.Name} has {loudness} LUFS");
            Assert.True(samples.Max(Decibels) < -6, $"{recipe.Name} is too loud");
            // Only sounds must start and end in silence. A loop runs on from its end into its
            // beginning, which the seam test checks.
            if (recipe is Sound) Assert.True(Decibels(samples[0]) < -100 && Decibels(samples[^1]) < -100, $"{recipe.Name} clicks");
        }
    }

    [Fact]
    public void Loops_have_no_seam()
    {
        // Whole tunes take too long to make, so one layer is cut down to a single bar.
        var pad = SoundBook.Own.Tunes["menu_loop"].Piece.Layers[0] with { FirstBar = 1, LastBar = 1, Gaps = [5], Length = 1500 };
        var piece = new Piece(100, 8, 1, [[147, 220, 370, 440, 659]], [pad]);
        var music = Synthesiser.Loop([.. piece.Notes], piece.Length, new Echo(30, 0.45, -9));
        Assert.Equal(800, music.Length / 48.0);

        foreach (var loop in made.Where(m => m.Key is Hum).Select(m => m.Value).Append(music))
        {
            // The index wraps, so the step at the last sample leads to the first one. Bend is the
            // change between two steps and finds a kink where the level itself doesn't jump.
            double Step(int i) => loop[(i + 1) % loop.Length] - loop[i % loop.Length];
            double Bend(int i) => Step(i + 1) - Step(i);
            // For 10 samples, inside is 0 to 7 and the seam is 8 and 9: Bend(7) still ends at
            // sample 9, while Bend(8) already reaches sample 0.
            var inside = Enumerable.Range(0, loop.Length - 2);
            int[] seam = [loop.Length - 2, loop.Length - 1];
            Assert.True(seam.Max(i => Math.Abs(Step(i))) <= inside.Max(i => Math.Abs(Step(i))));
            Assert.True(seam.Max(i => Math.Abs(Bend(i))) <= inside.Max(i => Math.Abs(Bend(i))));
        }
    }

    [Theory]
    [InlineData("""<Wod pitch="440" length="110" />""", "Wod")]
    [InlineData("""<Wood pitch="44o" length="110" />""", "44o")]
    [InlineData("""<Wood pitch="440" />""", "length")]
    public void A_mistake_in_a_recipe_names_its_line(string note, string named)
    {
        string text = $"""
            <Sounds>
              <Group name="tick" loudness="-36" />
              <Timbre name="Wood"><Tone /></Timbre>
              <Sound name="tap" group="tick">
                {note}
              </Sound>
            </Sounds>
            """;
        // Without SetLineInfo the parsed elements carry no line numbers. The note stands on the
        // fifth line of the text.
        var mistake = Assert.Throws<XmlException>(() => new SoundBook(XElement.Parse(text, LoadOptions.SetLineInfo)));
        Assert.Equal(5, mistake.LineNumber);
        Assert.Contains(named, mistake.Message);
    }
}
