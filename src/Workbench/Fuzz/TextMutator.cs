/*
 * Makes altered copies of a text for a parser to read. Change is the way in: it tells JSON, XML
 * and rows of fields apart by trying to parse them, and hands each kind to its own method. JSON
 * and XML are changed as trees and written out again, while fields are cut at their separators and
 * joined. Now and then Sweep gives many values one replacement; otherwise Some picks a few places
 * and a random case decides what happens there.
 */
using System.Text.RegularExpressions;
using System.Xml.Linq;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Wheelhouse.Frame;

namespace Wheelhouse.Workbench;

/// <summary>Changes the values of JSON, XML or a row of fields and keeps the form, so that a copy gets past the parser.</summary>
sealed partial class TextMutator(Random random)
{
    /// <summary>Levels that overflow the stack of a reader which calls itself.</summary>
    const int Deep = 30_000;

    /// <summary>
    /// Marks the place where WithNest puts the levels once the tree has been written, so the tree
    /// that is serialized here needn't hold them.
    /// </summary>
    const string Nest = "NESTED";

    static readonly string[] numbers =
    [
        "0", "1", "-1", "2", "3", "7", "100", "101", "255", "256", "-129", "65536", "1000000", "2147483647", "-2147483648", "2147483648",
        "4294967295", "9223372036854775807", "-9223372036854775808", "18446744073709551615", new('9', 40), "0.5", "-0.0", "1e-40",
        "3e38", "-3e38", "1e308", "1e999", "NaN", "Infinity", "-Infinity",
    ];

    static readonly string[] words =
    [
        "", " ", "x", "true", "null", "..", "../../x", "/", "a/b", "a_b", "{0}{1", "<b>&<", "]]>", "%", "%00", "\"'\\", "a\nb", "😀", "中文",
        "[", "[]", "{}", "(", "0.0.0", "1.2", "#", "#12", "2026-05-16T12:00:00Z", "0001-01-01T00:00:00+14:00", "http://", "file:///x",
        "https://[", "javascript:x", new('W', 300), new('é', 5000),
    ];

    /// <summary>
    /// JRaw writes these verbatim, so strings carry their own quotes, and undefined goes out
    /// although it isn't JSON.
    /// </summary>
    static readonly string[] json =
    [
        "null", "null", "null", "true", "false", "[]", "{}", "[null]", "[[]]", "[{}]", "{\"a\":1}", "undefined",
        "\"\\u0000\"", "\"\\ud800\"",
    ];

    /// <summary>
    /// What looks like JSON or XML but doesn't parse is treated as fields. For XML, the text before
    /// the first '&lt;' is kept, but of the parsed part just the root element is written back,
    /// without a declaration.
    /// </summary>
    public string Change(string text) => text.TrimStart().TrimEnd('\0') switch
    {
        ['{' or '[', ..] and var trimmed when JsonText.ParseOrNull(trimmed) is JContainer tree => ChangeJson(tree),
        [.., '>'] when text.IndexOf('<') is >= 0 and var start && SafeXml.Parse(text[start..]) is { Root: { } root } =>
            text[..start] + ChangeXml(root),
        _ => ChangeFields(text),
    };

    /// <summary>Mostly one; sometimes a good part of them.</summary>
    T[] Some<T>(T[] all)
    {
        // This reorders the array that was passed, so callers hand over a copy or a fresh one.
        random.Shuffle(all);
        // Next excludes its upper bound: with 40 items, one call in four takes 2 to 12 of them.
        // Min covers short arrays, and an empty one gives an empty result.
        return all[..Math.Min(all.Length, random.Next(4) > 0 ? 1 : random.Next(2, 3 + all.Length / 4))];
    }

    T One<T>(IReadOnlyList<T> all) => random.Pick(all);

    /// <summary>Mostly of the same kind as before, so that it is accepted and used.</summary>
    string Value(string old) => One(Number().IsMatch(old) == random.Next(5) > 0 ? numbers : words);

    /// <summary>Now and then, gives half of all numbers or words one value: that tries many uses and is still accepted.</summary>
    Func<string, string>? Sweep()
    {
        if (random.Next(4) > 0) return null;
        // Both are drawn once, outside the returned function, so the values it changes share them.
        // A null word leaves everything but numbers alone.
        var (number, word) = (One(numbers), random.Next(2) == 0 ? One(words) : null);
        return old => random.Next(2) == 0 || bool.TryParse(old, out _) ? old
            : Number().IsMatch(old) ? number
            : word ?? old;
    }

    string ChangeJson(JContainer tree)
    {
        // Listed before the first change, because the loops below alter the tree that this query
        // walks.
        JToken[] values = [.. tree.DescendantsAndSelf().Where(static token => token is not JProperty)];
        if (Sweep() is { } sweep)
        {
            foreach (var value in values.OfType<JValue>())
            {
                // A string is quoted and escaped on writing, but a number is replaced by raw text,
                // so that NaN or 1e999 goes out without quotes.
                if (value.Type == JTokenType.String) value.Value = sweep($"{value}");
                else if (value.Type is JTokenType.Integer or JTokenType.Float)
                    value.Replace(new JRaw(sweep(value.ToString(Formatting.None))));
            }
            return tree.ToString(Formatting.None);
        }
        foreach (var value in Some([.. values]))
        {
            // The root has no parent to be replaced in, so one fragment becomes the whole result
            // and earlier changes are dropped.
            if (value == tree) return One(json);
            // An earlier round may have removed or replaced this token.
            if (value.Parent is null) continue;
            switch (random.Next(12))
            {
                // A property can't lose its value alone, so it goes as a whole.
                case 0: (value.Parent as JProperty ?? value).Remove(); break;
                case 1 when value.Parent is JArray: value.AddAfterSelf(Enumerable.Repeat(value, random.Next(1, 40)).ToArray()); break;
                case 2: value.Replace(One(values).DeepClone()); break;
                case 3 or 4: value.Replace(new JRaw(random.Next(40) == 0 ? Nest : One(json))); break;
                default: value.Replace(new JRaw(JsonValue(value))); break;
            }
        }
        return WithNest(tree.ToString(Formatting.None), One<(string, string)>([("[", "]"), ("{\"a\":", "}")]));
    }

    /// <summary>
    /// A string that begins with '{' mostly goes back through Change and is quoted again, so that
    /// JSON within JSON is changed inside and stays a string outside. Null, numbers, containers and
    /// values that miss their draw reach the last arm.
    /// </summary>
    string JsonValue(JToken old) => old switch
    {
        JValue { Value: string and ['{', ..] inner } when random.Next(4) > 0 => JsonConvert.ToString(Change(inner)),
        JValue { Value: string text } when random.Next(5) > 0 => JsonConvert.ToString(Value(text)),
        JValue { Value: bool flag } when random.Next(2) > 0 => JsonConvert.ToString(!flag),
        _ => random.Next(6) > 0 ? One(numbers) : JsonConvert.ToString(One(words)),
    };

    string ChangeXml(XElement root)
    {
        XElement[] elements = [.. root.DescendantsAndSelf()];
        if (Sweep() is { } sweep)
        {
            foreach (var element in elements)
            {
                if (element.LastAttribute is { } attribute) attribute.Value = sweep(attribute.Value);
                else if (!element.HasElements) element.Value = sweep(element.Value);
            }
            return root.ToString(SaveOptions.DisableFormatting);
        }
        foreach (var element in Some([.. elements]))
        {
            XAttribute[] attributes = [.. element.Attributes()];
            switch (random.Next(16))
            {
                // The root, or an element that was removed before, has no parent, and Remove would
                // throw.
                case 0 when element.Parent is not null: element.Remove(); break;
                case 1 when element.Parent is not null: element.AddAfterSelf(element); break;
                case 2: element.Name = One(elements).Name; break;
                case 3 when attributes is [_, ..]: One(attributes).Remove(); break;
                case 4 when attributes is [_, ..]:
                    var changed = One(attributes);
                    changed.Value = One(elements).Attribute(changed.Name)?.Value ?? "";
                    break;
                case 5 when random.Next(20) == 0: element.Add(Nest); break;
                case > 7 when attributes is [_, ..]:
                    var attribute = random.Next(2) == 0 ? attributes[^1] : One(attributes);
                    attribute.Value = Value(attribute.Value);
                    break;
                default:
                    if (!element.HasElements) element.Value = Value(element.Value);
                    break;
            }
        }
        // The empty string forces a separate end tag, so cutting that off leaves an opening tag
        // with the root's attributes.
        string like = new XElement("a", root.Attributes(), "").ToString();
        return WithNest(root.ToString(SaveOptions.DisableFormatting), (like[..^"</a>".Length], "</a>"));
    }

    string ChangeFields(string text)
    {
        // Split also returns the captured separators, at odd places: "x?a=1&b=2" gives x, ?a=, 1,
        // &b= and 2, so the fields are at 0, 2 and 4.
        string[] parts = Separator().Split(text);
        foreach (int field in Some([.. Enumerable.Range(0, (parts.Length + 1) / 2)]))
            parts[2 * field] = random.Next(8) == 0 ? One(parts) : Value(parts[2 * field]);
        return string.Concat(parts);
    }

    string WithNest(string text, (string Open, string Close) level)
    {
        // Expands the first marker; a second one would stay in the text as it is.
        if (text.Split(Nest, 2) is not [var before, var after]) return text;
        int depth = One<int>([20, 60, 200, Deep]);
        return string.Concat([before, .. Enumerable.Repeat(level.Open, depth), "0", .. Enumerable.Repeat(level.Close, depth), after]);
    }

    [GeneratedRegex(@"^-?[0-9.]+$")]
    private static partial Regex Number();

    [GeneratedRegex(@"(@@@|&\w+=|\?\w+=|[,\[\] ])")]
    private static partial Regex Separator();
}
