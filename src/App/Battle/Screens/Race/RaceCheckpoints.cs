using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Cockpit;
using Wheelhouse.Frame;
using Wheelhouse.World;
using static Wheelhouse.Battle.BattleRaceEventID;

namespace Wheelhouse.Battle;

/// <summary>The checkpoints of the lap: a row that says which are passed and which is next, and marks on those that are seen.</summary>
public sealed class RaceCheckpoints : Component
{
    const string Numbers = "123456789";

    [At("Row")] readonly CardRow row = null!;
    [At("CheckPointCatch")] readonly MarkerEffect caught = null!;
    [At("WrongCheckPoint")] readonly Node wrong = null!;

    /// <summary>The checkpoints that the lap has passed; at its beginning, the one that ended the last lap.</summary>
    readonly HashSet<int> behind = [];

    /// <summary>Told the lap and how many there are, when the row begins anew.</summary>
    public event Action<int, int>? LapBegun;

    protected override void OnCreate()
    {
        this.Bus(EventID_InitCheckPointUI, (int count) =>
        {
            row.Deal(Numbers.AsSpan(0, count));
            Show(passed: 0);
        });
        this.Bus(EventID_GetChekcPointUI, OnCaught);
        this.Bus(EventID_GetWrongChekcPointUI, (List<ZylVisionRect> boxes) => boxes.ForEach(MarkWrong));
    }

    Node? Cell(int number) => row.Find(MarkerIds.Digit(number));

    void Show(int passed)
    {
        for (int number = 1; number <= Numbers.Length && Cell(number)?.Get<States>() is { } looks; number++)
        {
            looks.Set("hit", number <= passed);
            looks.Set("next", number == passed + 1);
        }
    }

    void OnCaught(ZylVisionRect box, int lap, int laps, int count)
    {
        if (Cell(box.Info) is not { } cell) return;
        bool beginsLap = box.Info >= count && lap <= laps;
        if (beginsLap || box.Info == 1) behind.Clear();
        behind.Add(box.Info);
        caught.FlyTo(box, cell, () =>
        {
            Show(beginsLap ? 0 : box.Info);
            if (beginsLap) LapBegun?.Invoke(lap, laps);
        }).Get<MarkerSign>("Sign").MarkerID = MarkerIds.Digit(box.Info);
    }

    /// <summary>
    /// Marks a checkpoint that is seen out of turn: as wrong if it comes too early, quietly if the robot has passed it.
    /// Each number has a mark of its own, which is made when it is first needed.
    /// </summary>
    void MarkWrong(ZylVisionRect box)
    {
        string name = $"CheckPointBg{box.Info}";
        var mark = wrong.Find(name) ?? wrong.Children[0].Clone();
        mark.Name = name;
        mark.Get<States>()!.Set("passed", behind.Contains(box.Info));
        mark.Get<MarkerRect>()!.Follow(box);
    }
}
