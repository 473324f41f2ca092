using Engine;

namespace Wheelhouse.Connection;

/// <summary>A small battery that shows how full another one is.</summary>
public sealed class BatteryMark : Component
{
    [At("BatteryImage")] readonly Image charge = null!;
    [At(".")] readonly States looks = null!;

    public int Percent
    {
        get;
        set
        {
            field = value;
            Show();
        }
    } = 100;

    /// <summary>Whether somebody should charge it.</summary>
    public static bool IsLow(int percent) => percent < 20;

    protected override void OnCreate() => Show();

    void Show()
    {
        if (charge is null) return;   // until its node is shown for the first time
        looks.Set("low", IsLow(Percent));
        charge.Fill = Math.Max(Percent, 20) / 100f;   // less could hardly be seen
    }
}
