using Engine;
using Wheelhouse.Control;
using Wheelhouse.Frame;

namespace Wheelhouse.Cockpit;

/// <summary>A button of the capture panel that can't do its work looks dim and carries a sign, until a press has told why.</summary>
public sealed class CaptureButton : Component
{
    string? refusal;

    /// <summary>Whether it carries the sign.</summary>
    public bool Warns { set => Node["WarningImage"].Active = value; }

    /// <param name="reason">The key of the text that says what is missing; null when nothing is.</param>
    public void Show(string? reason)
    {
        if (reason == refusal) return;
        refusal = reason;
        Warns = reason is not null;
        Node.Get<States>()!.Set("unavailable", reason is not null);
    }

    /// <summary>Tells the user what is missing; false when nothing is.</summary>
    public bool Refuses()
    {
        if (refusal is null) return false;
        if (refusal == CaptureState.NotConnected) RobotPrompts.TellNoRobot(refusal);
        else Prompts.Tell(refusal);
        return true;
    }
}
