using System.Numerics;
using Engine;
using Wheelhouse.World;

namespace Wheelhouse.Battle;

/// <summary>Numbers the boards of the course on a picture of the arena from above, with copies of its hidden child "Stop".</summary>
public sealed class CourseMap : Component
{
    [At("Stop")] readonly Node stop = null!;
    [At("Way")] readonly Polyline way = null!;

    /// <summary>The picture's scale. The blue end is at its right.</summary>
    public float UnitsPerMetre { get; set; }

    protected override void OnCreate()
    {
        var places = Array.ConvertAll(ArenaPlan.Course, board => new Vector2(board.Z, -board.X) * UnitsPerMetre);
        way.Points = Array.ConvertAll(places, place => place + Node.Size / 2);
        foreach (var (index, place) in places.Index())
        {
            var copy = stop.Clone();
            copy.Pos = place;
            copy.Active = true;
            copy.Get<Text>("Number").Value = MatchTexts.Number(index + 1);
        }
    }
}
