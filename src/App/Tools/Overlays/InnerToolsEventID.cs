namespace Wheelhouse.Tools;

/// <summary>Events for code that is being looked into.</summary>
public enum InnerToolsEventID
{
    /// <summary>[string line, float value, int points to keep, Color]; the last two may be left out.</summary>
    ITEventID_Oscillosco,
}
