namespace Wheelhouse.Workbench;

/// <summary>The bench cases of one area. The <see cref="Catalog"/> finds every class that implements this.</summary>
public interface IBenchCaseList
{
    IEnumerable<BenchCase> Cases { get; }
}
