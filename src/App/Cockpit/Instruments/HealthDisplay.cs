using Engine;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Cockpit;

/// <summary>A bar that follows the robot's health in whole points. Until full health is told, the first value counts as full.</summary>
public abstract class HealthDisplay<T> : SceneSingleton<T> where T : HealthDisplay<T>
{
    const int Unknown = -1;

    [At("HPLine")] readonly HealthBar mHPSlider = null!;

    protected IControl Controller { get; } = ControllerFactory.Current;
    protected int mHP { get; set; } = Unknown;
    protected int mMaxHP { get; private set; } = Unknown;

    /// <summary>The part of the health that is left, from 0 to 1.</summary>
    protected float Left => mMaxHP > 0 ? Math.Clamp((float)mHP / mMaxHP, 0, 1) : 0;

    protected override void OnCreate()
    {
        this.Robot(ZylVyrmekSystemCurrentHP, OnVyrmekSystemCurrentHP);
        this.Robot(ZylVyrmekSystemTotalHP, OnVyrmekSystemTotalHP);
    }

    protected virtual void ShowHP()
    {
        if (mMaxHP == Unknown) mMaxHP = mHP;
        mHPSlider.Value = Left;
    }

    protected virtual void OnVyrmekSystemCurrentHP(float health)
    {
        mHP = (int)health;
        ShowHP();
    }

    void OnVyrmekSystemTotalHP(float total)
    {
        mMaxHP = (int)total;
        ShowHP();
    }
}
