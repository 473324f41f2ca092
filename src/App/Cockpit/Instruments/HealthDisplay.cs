using Engine;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Cockpit;

/// <summary>A bar that follows the robot's health in whole points. Until full health is told, the first value counts as full.</summary>
public abstract class HealthDisplay<T> : SceneSingleton<T> where T : HealthDisplay<T>
{
    const int Unknown = -1;

    [At("HPLine")] readonly HealthBar bar = null!;

    protected IControl Controller { get; } = ControllerFactory.Current;
    protected int HP { get; set; } = Unknown;
    protected int MaxHP { get; private set; } = Unknown;

    /// <summary>From 0 to 1.</summary>
    protected float Left => MaxHP > 0 ? Math.Clamp((float)HP / MaxHP, 0, 1) : 0;

    protected override void OnCreate()
    {
        this.Robot(ZylVyrmekSystemCurrentHP, OnVyrmekSystemCurrentHP);
        this.Robot(ZylVyrmekSystemTotalHP, OnVyrmekSystemTotalHP);
    }

    protected virtual void ShowHP()
    {
        if (MaxHP == Unknown) MaxHP = HP;
        bar.Value = Left;
    }

    void OnVyrmekSystemCurrentHP(float health)
    {
        HP = (int)health;
        ShowHP();
    }

    void OnVyrmekSystemTotalHP(float total)
    {
        MaxHP = (int)total;
        ShowHP();
    }
}
