/*
 * Compares the names that the sources of the pages use for texts, icons and colours with those
 * that the written kit provides. Each case pairs a part of the kit with a pattern whose first
 * group is the name.
 */
using System.Text.RegularExpressions;
using App.Tests.Connection;
using Engine.Tests;
using Newtonsoft.Json.Linq;
using Wheelhouse.Lab.Web;

namespace App.Tests.Lab;

public class PageKitTests : LinkedTest
{
    /// <summary>A page notices a misspelt name only when it comes to it, which for a rare error may be at a user's.</summary>
    [Theory]
    [InlineData("texts.en", """(?:\btext\("|"(?=page_))(\w+)" """)]
    [InlineData("icons", """(?:\bicon\(|\bsymbol: |\biconButton\("\w+", )"([\w-]+)" """)]
    [InlineData("colors", @"var\(--(?!font|mono|asian|notch|shine)([\w-]+)\)")]
    public void The_kit_has_all_that_the_pages_name(string part, string pattern)
    {
        PageKit.Write();
        string script = File.ReadAllText(PageKit.FilePath);
        // Takes the JSON out of the script: from the first brace up to the last two characters,
        // which must not belong to it.
        var kit = (JObject)JObject.Parse(script[script.IndexOf('{')..^2]).SelectToken(part)!;
        var given = kit.Properties().Where(entry => $"{entry.Value}" != "0").Select(entry => entry.Name.Replace('.', '-'));

        // Trim removes the space that keeps a pattern's last quote apart from the closing quotes
        // of its literal.
        string[] named = [.. Directory.GetDirectories(Path.Combine(Repository.Folder, "src", "Pages"))
            .Where(folder => Path.GetFileName(folder) != "node_modules").SelectMany(Directory.GetFiles)
            .SelectMany(file => Regex.Matches(File.ReadAllText(file), pattern.Trim())).Select(match => match.Groups[1].Value)];
        Assert.NotEmpty(named);
        Assert.Empty(named.Except(given));
    }
}
