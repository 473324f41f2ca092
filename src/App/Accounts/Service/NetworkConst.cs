namespace Wheelhouse.Accounts;

/// <summary>Switches for a build that talks to services under test.</summary>
public static class NetworkConst
{
    public static bool isDebug => false;
    public static bool isQuestionnaireDebug => false;
}
