namespace Wheelhouse;

public sealed partial class Configuration
{
    /// <summary>Goes into the sign of every program. Robots have the same.</summary>
    public string ProgramSign => Value("wH7pQ2xZ");

    /// <summary>The Python in which the virtual robot runs programs. A full path, since the PATH may lead to a wrapper.</summary>
    public string PythonPath => Value("/usr/bin/python3");
}
