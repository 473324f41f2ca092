/*
 * Gives tests of the internal tools a linked robot, a list of the toasts shown, and helpers that
 * find a row by its path and work it inside a frame.
 */
using App.Tests.Connection;
using Engine;
using Wheelhouse.Frame;
using Wheelhouse.Tools;
using Wheelhouse.Workbench;

namespace App.Tests.Tools;

/// <summary>The menu with a linked robot, and short ways to the internal tools' rows.</summary>
public abstract class ToolTest : LinkedTest
{
    protected List<string> Toasts { get; } = [];
    protected bool AreOpen => Scene.All<ViewInnerTools>().Any();

    protected ToolTest() => Toast.ToastAction = (text, _) => Toasts.Add(text);

    protected void ToCockpit()
    {
        Headless.Click("ButtonEnterSinglePlayer");
        Headless.Seconds(3);
    }

    protected void Open(string tab)
    {
        Headless.OpenTool(tab);
        // What the robot was told while the page opened is dropped, so tests see just what their
        // own steps send.
        Forget();
    }

    protected void Choose(params ReadOnlySpan<string> paths) => Headless.Choose(paths);

    protected string Shown(string row) => Headless.Text($"{row}/Text");

    protected void Slide(string row, float value) => Headless.InFrame(() => Headless.Find(row).GetAll<Slider>().First().Value = value);

    protected void Fill(string row, string text) =>
        Headless.InFrame(() => Headless.Find($"{row}/InputField").Get<InputField>()!.Value = text);
}
