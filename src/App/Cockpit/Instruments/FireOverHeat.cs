using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Frame.CommonEventID;

namespace Wheelhouse.Cockpit;

/// <summary>The blaster's heat as a ring around the reticle, with a button that cools it. Both show only while it is warm.</summary>
public sealed class FireOverHeat : Component
{
    public enum State { Standy, Shooting, OverHeat, Waitting }

    /// <summary>The heat at which the robot locks its blaster.</summary>
    public const int MaxValue = 2000;

    /// <summary>From this part of it the gauge warns.</summary>
    const float Hot = 0.8f;

    [At("temperature")] readonly Node temperature = null!;
    [At("temperature/Image")] readonly Arc ring = null!;
    [At("ButtonOverheatCoolDown")] readonly Button button = null!;
    [At("ButtonOverheatCoolDown/image2")] readonly Arc buttonRing = null!;
    [At(".")] readonly CanvasGroup group = null!;
    [At(".")] readonly States looks = null!;
    [At("temperature")] readonly Animator animator = null!;
    readonly IControl control = ControllerFactory.Current;
    readonly Warnings warnings = Application.Current.Part<Sounds>().Warnings;
    Node? reticle;

    public State Current { get; private set; }

    public int Value
    {
        get;
        set
        {
            field = value;
            float part = ring.Value = buttonRing.Value = (float)value / MaxValue;
            group.Alpha = value == 0 ? 0 : 1;
            looks.Set("hot", part >= Hot);
            warnings.Heat(part);
        }
    }

    protected override void OnStart()
    {
        Enter(State.Standy);
        this.Robot(ZylKeys.ZylVyrmekSystemGunCoolDown, (int heat) => Value = heat);
        this.Bus(Event_ReticleTypeChange, OnReticleTypeChange);
        this.Bus(Event_GamePadC1, OnGamePadC1);
        // Each assignment is told, so the reticle says again where it is
        SettingManager.SetValue(SettingManager.GetValue<int>("Display", "ReticleType"), "Display", "ReticleType");
    }

    protected override void OnUpdate(float seconds)
    {
        if (reticle is not null) temperature.Pos = reticle.Pos;
        var next = Value == 0 ? State.Standy
            : Current == State.Standy ? State.Shooting
            : Current == State.Shooting && Value == MaxValue ? State.OverHeat
            : Current;
        if (next != Current) Enter(next);
    }

    void Enter(State state)
    {
        if (Current is State.OverHeat or State.Waitting) Scene.PlaySound("cooled");
        Current = state;
        button.Node.Active = state != State.Standy;
        looks.Set("cooling", state == State.Waitting);
        looks.Set("locked", state == State.OverHeat);
        animator.Play(state == State.OverHeat ? "Overheat" : "Standy");
        switch (state)
        {
            case State.Standy: control.VyrmekSystemResetBarrelOverheat(); break;
            case State.OverHeat: Scene.PlaySound("heat_lock"); break;
            case State.Waitting:
                EventMachine.SendEvent(Event_RobotOverheatCoolDown);
                control.SendVyrmekSystemBarrelCoolDown();
                break;
        }
    }

    void OnOverheatCoolDown()
    {
        if (Current == State.Shooting) Enter(State.Waitting);
    }

    /// <summary>A page that lies over this one may have a reticle of its own.</summary>
    void OnReticleTypeChange(ReticleType type, Node mark)
    {
        if (reticle is null or { Destroyed: true } || mark.Parent == reticle.Parent) reticle = mark;
    }

    void OnGamePadC1(bool down)
    {
        if (down) WinButtonClick.ButtonInvoke(button);
    }
}
