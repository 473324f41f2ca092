using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Workbench;

/// <summary>How the tools start the program.</summary>
static class ToolWiring
{
    /// <summary>
    /// The program on an empty folder, in one country wherever the tool runs. Hashing passwords in earnest would be most of what it costs
    /// to reach a page.
    /// </summary>
    public static Wiring In(string folder) =>
        new(folder) { Country = "US", AdjustAccounts = static settings => settings with { Rounds = 1 } };

    /// <param name="written">Hears the log from its first line on.</param>
    public static Application Start(this Wiring wiring, Platform platform, Action<LogType, string> written) =>
        wiring.Start(platform, _ => Debuger.It.Written += written);
}
