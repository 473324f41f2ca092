using Engine;
using Wheelhouse.Cockpit;
using Wheelhouse.Frame;

namespace Wheelhouse.Play;

/// <summary>The page after a game: the result, a name for it, and the ranking of all games since the challenge was started.</summary>
public sealed class ChallengeResult : Component
{
    const string Nameless = "Player 1";

    /// <summary>
    /// Seconds without a click after which the page takes clicks, and the longest that it waits for them. Until then clicks count as shots.
    /// </summary>
    const float QuietSeconds = 0.4f, MostShieldSeconds = 3;

    sealed record Record(string rName, Achievement rScore);

    [At(".")] readonly States looks = null!;
    [At(".")] readonly Animator animator = null!;
    [At("Picture")] readonly ScreenLooks picture = null!;
    [At("Shield")] readonly Node shield = null!;
    [At("ResultPanel/Score")] readonly Text score = null!;
    [At("ResultPanel/InputField")] readonly InputField input = null!;
    [At("ResultPanel/Enter")] readonly Button enter = null!;
    [At("RankingPanel/Score")] readonly Text rankedScore = null!;
    [At("RankingPanel/Name")] readonly Text rankedName = null!;
    [At("RankingPanel/List/Cell")] readonly Node cell = null!;
    [At("Again")] readonly Button again = null!;
    readonly List<Record> records = [];
    Achievement achieved;

    /// <summary>How many of the best records are listed.</summary>
    public int Rows { get; set; } = 5;

    /// <summary>Shows a result and the ranking. Call it once the page is shown.</summary>
    public void Show(Achievement achievement, string? name = null)
    {
        achieved = achievement;
        score.Value = rankedScore.Value = achievement.Text;
        if (name is not null) input.Value = name;
        looks.Set("ranked", false);
        picture.SetStateWait();
        Run(Appear());
    }

    public void OnEnterNewRecords()
    {
        var record = new Record(input.Value.Trim() is { Length: > 0 } name ? name : Nameless, achieved);
        int rank = records.Count(earlier => earlier.rScore.Order <= achieved.Order);
        records.Insert(rank, record);
        rankedName.Value = record.rName;
        looks.Set("ranked", true);
        while (cell.Parent!.Children[^1] != cell) cell.Parent.Children[^1].Destroy();
        for (int i = 0; i < Math.Min(Rows, records.Count); i++) AddRow(i, own: i == rank);
        Scene.Focus.Set(again);
    }

    /// <summary>A game ends in the middle of the action: clicks and keys that were meant for the robot must not reach the page.</summary>
    IEnumerator<Wait> Appear()
    {
        shield.Active = true;
        animator.Play("Appear");
        double began = Scene.Time, quietAt = began;
        while (animator.Playing is not null || Scene.Time < Math.Min(quietAt, began + MostShieldSeconds))
        {
            yield return Wait.Frame;
            if (Scene.Input.PointerDown is not null) quietAt = Scene.Time + QuietSeconds;
        }
        shield.Active = false;
        while (InputDevice.Instance is { Keys.Moves: true }) yield return Wait.Frame;
        if (input.Running) Scene.Focus.Set(input);
    }

    void AddRow(int index, bool own)
    {
        var row = cell.Clone();
        row.Name = $"Cell{index + 1}";
        row.Active = true;
        row["Stripe"].Active = index % 2 == 1;
        row["Own"].Active = own;
        row.Get<Text>("Rank").Value = $"{index + 1}";
        row.Get<Text>("Name").Value = records[index].rName;
        row.Get<Text>("Score").Value = records[index].rScore.Text;
    }

    /// <summary>Escape leaves the field: keys go on from the button below it.</summary>
    void OnNameEnded()
    {
        if (Scene.Focus.Current is null) Scene.Focus.Set(enter);
    }

    void OpenKeyboard() => ScreenKeyboard.Open(input, Node, OnEnterNewRecords);
}
