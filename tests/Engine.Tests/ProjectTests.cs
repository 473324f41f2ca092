/*
 * Reads the project files under src and compares their direct references with a fixed table, so a
 * new project or a new dependency fails here until the table names it.
 */
using System.Xml.Linq;

namespace Engine.Tests;

/// <summary>The layers of the program: who may use whom.</summary>
public class ProjectTests
{
    /// <summary>
    /// Not transitive: Wheelhouse has to list Engine although Engine.Desktop already may use it.
    /// </summary>
    static readonly Dictionary<string, string[]> allowed = new()
    {
        ["Engine"] = [],
        ["Engine.Text"] = ["Engine"],
        ["Engine.Desktop"] = ["Engine", "Engine.Text"],
        ["App"] = ["Engine"],
        ["VirtualRobot"] = ["Engine", "App"],
        ["LocalServices"] = [],
        ["Wheelhouse"] = ["Engine", "Engine.Text", "Engine.Desktop", "App", "VirtualRobot", "LocalServices"],
        ["Workbench"] = ["Wheelhouse"],
    };

    [Fact]
    public void References_point_one_way()
    {
        var projects = Directory.GetFiles(Path.Combine(Repository.Folder, "src"), "*.csproj", SearchOption.AllDirectories);
        // Equal names first, so that the lookup by name below finds an entry for each project.
        Assert.Equal(allowed.Keys.Order(), projects.Select(p => Path.GetFileNameWithoutExtension(p)).Order());
        foreach (string project in projects)
        {
            string name = Path.GetFileNameWithoutExtension(project);
            // Backslashes are no separators outside Windows, where the file name could not be cut
            // out without the replacement.
            var used = XDocument.Load(project).Descendants("ProjectReference")
                .Select(r => Path.GetFileNameWithoutExtension(r.Attribute("Include")!.Value.Replace('\\', '/')));
            Assert.Empty(used.Except(allowed[name]).Select(other => $"{name} must not use {other}"));
        }
    }
}
