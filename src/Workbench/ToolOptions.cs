namespace Wheelhouse.Workbench;

/// <summary>The command line of a tool: the program's own options, and those of the tools.</summary>
public sealed record ToolOptions
{
    /// <summary>Data folder, size and language.</summary>
    public Options Program { get; init; } = new();

    /// <summary>Shows the window while a script runs.</summary>
    public bool Window { get; private init; }

    /// <summary>Runs a script in real time, with the machine's own network for battles.</summary>
    public bool Live { get; private init; }

    /// <summary>Prints results as JSON.</summary>
    public bool Json { get; private init; }

    public bool Help { get; private init; }

    /// <summary>The tool, then what it works on.</summary>
    public string[] Names { get; private init; } = [];

    public static ToolOptions Read(string[] arguments)
    {
        var options = new ToolOptions();
        List<string> forProgram = [];
        for (int i = 0; i < arguments.Length; i++)
        {
            switch (arguments[i])
            {
                case "--window": options = options with { Window = true }; break;
                case "--live": options = options with { Live = true }; break;
                case "--json": options = options with { Json = true }; break;
                case "--help": options = options with { Help = true }; break;
                case ['-', ..]: forProgram.AddRange(arguments.Skip(i++).Take(2)); break;
                case var name: options = options with { Names = [.. options.Names, name] }; break;
            }
        }
        return options with { Program = Options.Read([.. forProgram]) };
    }
}
