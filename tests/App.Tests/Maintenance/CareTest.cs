using App.Tests.Connection;
using Wheelhouse.Frame;
using Wheelhouse.Virtual;
using Wheelhouse.Workbench;

namespace App.Tests.Maintenance;

/// <summary>The application in its menu, for pages that keep the robot in order.</summary>
public abstract class CareTest : LinkedTest
{
    protected HandsModule Hands => Robot.Get<HandsModule>();

    /// <summary>The text of the prompt that is up.</summary>
    protected string Prompt => Headless.Text("InfoShowNode/Card/Short/ContentText");

    protected bool Shows(string path) => Headless.Find(path).Shown;

    /// <summary>Opens one of the three tools by its button in the settings.</summary>
    protected void OpenTool(string name)
    {
        if (!IsViewOpen(ModuleType.MT_Setting)) Headless.Choose("Top/Icons/Setting", "ViewSetting/Tabs/System");
        var button = Headless.Find($"ToolsNode/Buttons/{name}");
        button.GetInParents<Engine.ScrollRect>()!.Show(button);
        Headless.Run();
        Headless.Choose($"ToolsNode/Buttons/{name}");
    }
}
