/*
 * Builds views of the arena through the cockpit: one with figures, and three made by Boards, which
 * differ only in marker layout and in where the robot stands.
 */
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Virtual;
using Wheelhouse.World;

namespace Wheelhouse.Workbench;

/// <summary>The arena as the robot's vision needs it: figures, the boards of the games, and a wall from close by.</summary>
sealed class VisionPages : IPageList
{
    public IEnumerable<Page> Pages =>
    [
        new("ArenaFigures", use =>
        {
            CockpitPages.ToCockpit(use);
            // The figures are asked for first, as the search for a FigureModel below throws if
            // there is none.
            Steps.Robot.Get<PeopleModule>().Wanted = true;
            ControllerFactory.Current.SendGimbalAnglePose(10, 0, 0.3f);
            Steps.Robot.Body.Scene.Root.GetAll<FigureModel>().First().Waves = true;
            use.Seconds(1.2f);
        }) { Walk = Walk.Once },
        Boards("ArenaShootingBoards", MarkerLayout.Shooting, ArenaPlan.Alone),
        Boards("ArenaRaceBoards", MarkerLayout.Race, new("", 1.9f, -1.1f, -35)),
        Boards("ArenaWall", MarkerLayout.Usual, new("", 3.78f, -5.45f, 90)),
    ];

    static Page Boards(string name, MarkerLayout layout, Spot from) => new(name, use =>
    {
        CockpitPages.ToCockpit(use);
        // The layout is set up before the robot is placed, and the half second then lets the
        // picture show both.
        ControllerFactory.Current.SetUpMarkers(layout, ArenaPlan.Course.Length);
        Steps.Robot.Body.PlaceAt(from);
        use.Seconds(0.5f);
    })
    { Walk = Walk.Once };
}
