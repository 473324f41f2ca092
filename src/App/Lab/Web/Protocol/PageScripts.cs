using System.Text.RegularExpressions;
using Newtonsoft.Json;

namespace Wheelhouse.Lab.Web;

/// <summary>Writes every script that is run in a page. Whatever goes into one as a value is escaped here.</summary>
public static partial class PageScripts
{
    /// <summary>Calls a function of the page with a value as JSON.</summary>
    public static string Call(string function, object value) => Script(function, JsonConvert.SerializeObject(value));

    public static string Call(string function) => Script(function, "");

    /// <summary>Calls a function of the page with a value as a text that the page parses.</summary>
    public static string CallParsed(string function, object value) =>
        Script(function, $"JSON.parse({Quoted(JsonConvert.SerializeObject(value))})");

    public static string CallWithText(string function, string text) => Script(function, Quoted(text));

    /// <summary>Pages may have stored a guide escaped already, and expect it back as the script would read it.</summary>
    public static string LoadWorkspace(string guide) =>
        $"jsbridge.loadWorkspace({(FitsBetweenQuotes().IsMatch(guide) ? $"\"{guide}\"" : JsonConvert.ToString(guide))})";

    /// <summary>Has a page go on that sends a program step by step.</summary>
    public const string ContinueNextStep = "continueNextStep();";

    public static string ContinueAfterHit(int armor) => $"continueCallback('attacked_{armor}');";

    static string Script(string function, string argument) => $"jsbridge.{function}({argument});";

    static string Quoted(string text) => JsonConvert.ToString(text, '\'');

    [GeneratedRegex("""\A(?>[^"\\\r\n]+|\\[^ux\r\n]|\\u[0-9A-Fa-f]{4}|\\x[0-9A-Fa-f]{2})*\z""")]
    private static partial Regex FitsBetweenQuotes();
}
