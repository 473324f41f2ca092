using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Cockpit;

/// <summary>Explains a game in three steps, over the page from which the game is started.</summary>
public sealed class GuidePanel : Component
{
    [At("Card/Close")] readonly Button close = null!;

    public void Show() => Node.Active = true;

    /// <summary>Shows it unless the counter says that it has opened by itself before.</summary>
    public void ShowOnce(StatisticType counter)
    {
        if (StatisticManager.GetStatisticValue(counter) > 0) return;
        StatisticManager.Count(counter);
        Show();
    }

    protected override void OnEnable() => Scene.Focus.Set(close);

    void Close() => Node.Active = false;
}
