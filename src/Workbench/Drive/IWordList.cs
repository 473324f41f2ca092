namespace Wheelhouse.Workbench;

/// <summary>The ./drive words of one area. The <see cref="Catalog"/> finds every class that implements this.</summary>
public interface IWordList
{
    /// <summary>Called once for each script, before the program's first frame.</summary>
    IEnumerable<Word> Words(Script script);
}
