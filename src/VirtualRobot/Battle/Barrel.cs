using Engine;

namespace Wheelhouse.Virtual;

/// <summary>The blaster's heat: shots raise it, at rest it sinks. Too hot, or told to cool, it is locked until it is cold.</summary>
sealed class Barrel
{
    const float MaxHeat = 2000, RestSeconds = 0.5f, RestRate = 300;

    float heat, pause;

    /// <summary>Heat that it loses a second while it is locked; 0 while it is not.</summary>
    float cooling;

    public int HeatPerShot { get; set; }

    /// <summary>Heat that it loses a second when it is told to cool, and when it has become too hot.</summary>
    public int ManualCooling { get; set; } = 3000;
    public int OverheatCooling { get; set; } = 1500;

    public int Heat => (int)MathF.Ceiling(heat);
    public bool IsLocked => cooling > 0;

    public void Shoot()
    {
        heat = Math.Clamp(heat + HeatPerShot, 0, MaxHeat);
        pause = RestSeconds;
        if (heat == MaxHeat) cooling = OverheatCooling;
    }

    public void CoolDown()
    {
        if (!IsLocked)
        {
            cooling = ManualCooling;
            pause = 0;
        }
    }

    public void Reset() => heat = 0;

    /// <summary>Lets the barrel cool for a frame.</summary>
    public void Step()
    {
        pause -= Scene.FrameSeconds;
        if (pause <= 0) heat = Math.Max(0, heat - (IsLocked ? cooling : RestRate) * Scene.FrameSeconds);
        if (heat == 0) cooling = 0;
    }
}
