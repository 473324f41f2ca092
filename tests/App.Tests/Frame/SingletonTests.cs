/*
 * Checks how the two kinds of singleton find their instance. SceneSingleton only looks for one in
 * the scene, while Singleton makes its own on first use. The last test opens the start scene twice
 * to see that the roots already there survive.
 */
using Engine;
using Wheelhouse.Frame;
using Wheelhouse.Shell;

namespace App.Tests.Frame;

public class SingletonTests : FrameTest
{
    sealed class Found : SceneSingleton<Found>;

    sealed class Made : Singleton<Made>
    {
        public string Kept = "";

        /// <summary>
        /// Goes through Instance instead of `this`, so a copy writes into the first one's text.
        /// </summary>
        protected override void OnDestroy() => Instance.Kept += "saved";
    }

    [Fact]
    public void One_is_found_in_the_scene_and_never_made()
    {
        Assert.Null(Found.Instance);
        Assert.Contains("is needed in the scene, but there is none.", Assert.Single(Log));
        var first = Scene.Root.AddChild("First").Add<Found>();
        var second = Scene.Root.AddChild("Second").Add<Found>();
        Assert.Same(first, Found.Instance);
        // The search moves on to the next one once the first is destroyed.
        first.Node.Destroy();
        Assert.Same(second, Found.Instance);
    }

    [Fact]
    public void The_other_makes_itself_and_answers_to_the_last()
    {
        var made = Made.Instance;
        Assert.Equal("Made", made.Node.Name);
        Scene.Root.AddChild("Copy").Add<Made>();
        Assert.Same(made, Made.Instance);
        // Closing destroys both, and each adds "saved" to `made`, even while it is itself going
        // away.
        Scene.Close();
        Assert.Equal("savedsaved", made.Kept);
    }

    [Fact]
    public void A_second_root_gives_way_to_the_first()
    {
        Start(Wired.Screens);
        Headless.Run();
        var (root, views) = (LogicRoot.Instance, UIViewRoot.Instance);
        // Brings a second set of roots, which must be gone two seconds later.
        Scene.Open("Start");
        Headless.Seconds(2);
        Assert.Equal([root], Scene.All<LogicRoot>());
        Assert.Equal([views], Scene.All<UIViewRoot>());
        Assert.Equal(LogicState.State.GS_Menu, ((LogicState)root!).Current);
    }
}
