using App.Tests.Connection;

namespace App.Tests.Cockpit;

/// <summary>The whole application in the single player's cockpit, linked with the virtual robot.</summary>
public abstract class CockpitTest : LinkedTest
{
    protected const string Page = "ViewSinglePlayer";

    protected CockpitTest() => Enter();

    /// <summary>From the menu, as a user gets there.</summary>
    protected void Enter()
    {
        Headless.Click("ButtonEnterSinglePlayer");
        Headless.Seconds(3);
        Forget();
    }
}
