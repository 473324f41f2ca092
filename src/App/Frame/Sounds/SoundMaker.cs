using System.Collections.Concurrent;
using System.Xml;
using Engine;

namespace Wheelhouse.Frame;

/// <summary>Makes the files of all sounds. The build runs it; the program only plays them.</summary>
public static class SoundMaker
{
    /// <summary>Returns the exit code. A mistake in a recipe is written as the build expects its errors.</summary>
    public static int Run(string folder)
    {
        try
        {
            Make(folder);
            return 0;
        }
        catch (XmlException e)
        {
            Console.Error.WriteLine($"Sounds.xml({e.LineNumber},{e.LinePosition}): error : {e.Message}");
            return 1;
        }
    }

    static void Make(string folder)
    {
        // One by one, so that no thread gets two pieces of music: they come first and take longest.
        Directory.CreateDirectory(folder);
        Parallel.ForEach(Partitioner.Create(SoundBook.Own.All, EnumerablePartitionerOptions.NoBuffering),
            recipe => SoundClip.From(recipe.Make()).Write(Path.Combine(folder, recipe.Name + ".wav")));
    }
}
