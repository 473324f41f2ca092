namespace Engine;

/// <summary>A part of a page that may use a command which the widget in focus inside it has not, before the focus moves.</summary>
public interface ICommands
{
    bool Answer(Command command);
}
