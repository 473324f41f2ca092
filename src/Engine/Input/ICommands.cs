namespace Engine;

/// <summary>A part of a page that is asked about a command which the widget in focus inside it has not used, before the focus moves.</summary>
public interface ICommands
{
    bool Answer(Command command);
}
