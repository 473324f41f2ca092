using Engine;

namespace Wheelhouse.Workbench;

/// <summary>A place on the <see cref="Journey"/>.</summary>
/// <param name="Enter">Leads there from the place before.</param>
/// <param name="Use">What is done there, once it has opened.</param>
sealed record Stay(string Place, Action<Headless> Enter, Action<Headless>? Use = null);
