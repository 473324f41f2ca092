namespace Wheelhouse.Workbench;

/// <summary>The pages of one area. The <see cref="Catalog"/> finds every class that implements this.</summary>
public interface IPageList
{
    IEnumerable<Page> Pages { get; }
}
