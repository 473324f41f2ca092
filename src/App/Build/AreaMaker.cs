using System;
using System.Collections.Generic;
using System.Globalization;
using System.IO;
using System.Linq;
using System.Text;
using Microsoft.Build.Framework;
using Microsoft.Build.Utilities;

/// <summary>Makes the towns and borders by which the program tells a country into files in the form of protocol buffers.</summary>
public sealed class AreaMaker : Task
{
    readonly List<byte[]> towns = new List<byte[]>();

    /// <summary>The corners of a country's borders, each a list of its own.</summary>
    readonly Dictionary<string, List<List<byte[]>>> borders = new Dictionary<string, List<List<byte[]>>>();

    public ITaskItem[] Areas { get; set; }

    /// <summary>Gets "city_list_w.txt", and in "ac" a file for each country with a border.</summary>
    public string Folder { get; set; }

    public override bool Execute()
    {
        foreach (var file in Areas) Read(file.ItemSpec);
        Directory.CreateDirectory(Folder + "ac");
        File.WriteAllBytes(Folder + "city_list_w.txt", Join(towns.Select(town => Message(1, town))));
        foreach (var border in borders)
        {
            var rings = border.Value.Select(ring => Message(2, ring.Select(corner => Message(1, corner)).ToArray()));
            File.WriteAllBytes($"{Folder}ac/{border.Key}_w.txt", Join(rings.Prepend(Text(1, border.Key))));
        }
        return true;
    }

    void Read(string file)
    {
        string country = "";
        List<byte[]> ring = null;
        foreach (string line in File.ReadLines(file))
        {
            if (line.Trim() == "" || line[0] == '#') continue;
            string[] words = line.Split(new[] { ' ', ',' }, StringSplitOptions.RemoveEmptyEntries);
            if (line[0] != ' ')
            {
                country = words[0];
                ring = words.Length > 1 ? new List<byte[]>() : null;
                if (ring == null) continue;
                if (!borders.ContainsKey(country)) borders[country] = new List<List<byte[]>>();
                borders[country].Add(ring);
            }
            else if (ring == null) towns.Add(Join(new[] { Text(1, country), Degrees(2, words[1]), Degrees(3, words[2]) }));
            else
                for (int i = 0; i < words.Length; i += 2) ring.Add(Join(new[] { Degrees(1, words[i]), Degrees(2, words[i + 1]) }));
        }
    }

    /// <summary>Writes degrees as a whole number of millionths.</summary>
    static byte[] Degrees(int field, string text) =>
        Join(new[] { Number((ulong)field << 3), Number((ulong)(long)(decimal.Parse(text, CultureInfo.InvariantCulture) * 1000000)) });

    static byte[] Text(int field, string text) => Message(field, Encoding.UTF8.GetBytes(text));

    static byte[] Message(int field, params byte[][] parts)
    {
        byte[] content = Join(parts);
        return Join(new[] { Number((ulong)field << 3 | 2), Number((ulong)content.Length), content });
    }

    /// <summary>Seven bits a byte, the lowest first.</summary>
    static byte[] Number(ulong number)
    {
        var bytes = new List<byte>();
        for (; number > 127; number >>= 7) bytes.Add((byte)(number | 128));
        bytes.Add((byte)number);
        return bytes.ToArray();
    }

    static byte[] Join(IEnumerable<byte[]> parts) => parts.SelectMany(part => part).ToArray();
}
