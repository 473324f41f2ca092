/*
 * Checks that ZylPlayerPrefs keeps its values in preferences.json through restarts, locked files,
 * a second application and damage. Start begins the application anew on the same folder, so what
 * is read after it must have come from disk. Some tests alter or lock the file between two starts
 * to see what survives.
 */
using System.Text.RegularExpressions;
using Wheelhouse;
using Wheelhouse.Frame;

namespace App.Tests.Frame;

public class PreferenceTests : FrameTest
{
    /// <summary>
    /// Reads the file afresh at each use, so it shows what the latest save left there.
    /// </summary>
    string Stored => File.ReadAllText(PathOf("preferences.json"));

    [Fact]
    public void Preferences_outlast_a_restart_and_hide_what_they_say()
    {
        ZylPlayerPrefs.SetString("user", "Milena");
        ZylPlayerPrefs.SetString("empty", "");
        ZylPlayerPrefs.SetInt("count", 5);
        ZylPlayerPrefs.SetFloat("speed", 0.1f);
        Assert.DoesNotContain("Milena", Stored);
        Assert.DoesNotContain("user", Stored);
        Start();
        Assert.Equal("Milena", ZylPlayerPrefs.GetString("user"));
        // An empty string counts as stored and wins over the default "US".
        Assert.Equal("", ZylPlayerPrefs.GetString("empty", "US"));
        Assert.True(ZylPlayerPrefs.HasKey("empty"));
        Assert.Equal(5, ZylPlayerPrefs.GetInt("count"));
        Assert.Equal(0.1f, ZylPlayerPrefs.GetFloat("speed"));
        // Absent keys give the default, and so does "count" when asked for as a float, because it
        // was stored as an int.
        Assert.Equal(("US", 7, 0.5f),
            (ZylPlayerPrefs.GetString("absent", "US"), ZylPlayerPrefs.GetInt("absent", 7), ZylPlayerPrefs.GetFloat("count", 0.5f)));

        ZylPlayerPrefs.DeleteKey("user");
        // Deleting a key that is already gone must pass without an exception.
        ZylPlayerPrefs.DeleteKey("user");
        Start();
        Assert.False(ZylPlayerPrefs.HasKey("user"));
        ZylPlayerPrefs.DeleteAll();
        Start();
        Assert.False(ZylPlayerPrefs.HasKey("count"));
    }

    [Fact]
    public void A_file_that_can_not_be_had_loses_nothing()
    {
        ExpectErrors("preferences.json keeps what it holds");
        ZylPlayerPrefs.SetInt("first", 1);
        // FileShare.None keeps the file from being opened a second time, so the start can't read
        // "first" and saving "second" fails with one logged error. "second" still lives in memory.
        using (File.Open(PathOf("preferences.json"), FileMode.Open, FileAccess.Read, FileShare.None))
        {
            Start();
            Assert.Equal(0, ZylPlayerPrefs.GetInt("first"));
            Log.Clear();
            ZylPlayerPrefs.SetInt("second", 2);
        }
        Assert.Equal(2, ZylPlayerPrefs.GetInt("second"));
        Assert.StartsWith("Error: ", Assert.Single(Log));
        // The first save after the lock has to join three sources: 1 from the file, 2 from memory
        // and the new 3. Writing memory alone would lose "first".
        ZylPlayerPrefs.SetInt("third", 3);
        Start();
        Assert.Equal((1, 2, 3), (ZylPlayerPrefs.GetInt("first"), ZylPlayerPrefs.GetInt("second"), ZylPlayerPrefs.GetInt("third")));
    }

    [Fact]
    public void Two_windows_on_one_folder_keep_what_the_other_has_changed()
    {
        ZylPlayerPrefs.SetInt("gone", 1);
        ZylPlayerPrefs.SetInt("back", 4);
        var first = Application.Current;
        // The new application becomes the current one, so the next calls go to it until
        // first.Enter() switches back.
        _ = new Application(new Engine.Scene(Scene.Platform), Folder);
        ZylPlayerPrefs.SetInt("second", 2);
        ZylPlayerPrefs.DeleteKey("gone");
        ZylPlayerPrefs.SetInt("back", 5);
        first.Enter();
        // The first window still remembers 4 while the file says 5. A save that skipped values
        // equal to its own memory would leave 5.
        ZylPlayerPrefs.SetInt("back", 4);   // here it was that all the time
        ZylPlayerPrefs.SetInt("first", 3);
        Start();
        string[] keys = ["gone", "second", "first", "back"];
        Assert.Equal([0, 2, 3, 4], keys.Select(key => ZylPlayerPrefs.GetInt(key)));
    }

    [Fact]
    public void What_is_damaged_counts_as_missing()
    {
        ExpectErrors("Preference user is damaged", "preferences.json is damaged");
        ZylPlayerPrefs.SetString("user", "Milena");
        ZylPlayerPrefs.SetInt("count", 5);
        // Spoils quoted values only. The number "count" is not quoted, so it survives while "user"
        // falls back to its default.
        File.WriteAllText(PathOf("preferences.json"), Regex.Replace(Stored, @": ""\w+=*""", @": ""no code"""));
        Start();
        Assert.Equal("nobody", ZylPlayerPrefs.GetString("user", "nobody"));
        Assert.Equal(5, ZylPlayerPrefs.GetInt("count"));
        Assert.StartsWith("Error: Preference user is damaged", Assert.Single(Log));

        // Half a JSON document makes the whole file count as missing, yet the next save must leave
        // one that can be read again.
        File.WriteAllText(PathOf("preferences.json"), "{ \"half");
        Start();
        Assert.Equal(0, ZylPlayerPrefs.GetInt("count"));
        ZylPlayerPrefs.SetInt("count", 6);
        Start();
        Assert.Equal(6, ZylPlayerPrefs.GetInt("count"));
    }
}
