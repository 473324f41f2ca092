namespace Wheelhouse.Workbench;

/// <summary>The readers of one area. The <see cref="Catalog"/> finds every class that implements this.</summary>
public interface IReaderList
{
    IEnumerable<Reader> Readers { get; }
}
