using System.Numerics;
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Cockpit;

/// <summary>Gives a live picture noise without a robot, grey while it is out, frost while it waits. A clear one has no shader.</summary>
public sealed class ScreenLooks : Component
{
    public enum State { normal = 1, dead, wait }

    const float NoiseRate = 10, LookRate = 5, MostBlur = 0.15f;

    /// <summary>The size of a flake of snow in units of the canvas.</summary>
    const float Flake = 3;

    [At(".")] readonly Image image = null!;
    [At(".")] readonly LivePicture picture = null!;
    readonly Dictionary<State, ILook> shaders = [];

    public State Current { get; private set; } = State.normal;

    /// <summary>From 0 to 1. It dies away by itself, unless there is no robot or the picture is jammed.</summary>
    public float Noise { get; set; }

    /// <summary>How far the look of the dead or the waiting state has come, from 0 to 1.</summary>
    public float Strength { get; private set; }

    /// <summary>Whether the picture is jammed.</summary>
    public bool IsInterferance { get; set; }

    /// <summary>Whether the waiting picture is frosted; the bus switches it while the picture waits.</summary>
    public bool Fuzzy { get; set; }

    public void SetStateNormal() => SetState(State.normal);
    public void SetStateDead() => SetState(State.dead);
    public void SetStateWait() => SetState(State.wait);

    public void SetState(State state)
    {
        if (state != Current) (Current, Strength) = (state, 0);
    }

    protected override void OnCreate() => this.Bus(CommonEventID.Event_Effect_FPVFnuzzy, OnFuzzy);

    protected override void OnUpdate(float seconds)
    {
        Noise = IsInterferance || !picture.IsConnect ? 1 : Noise.Towards(0, NoiseRate * seconds);
        Strength = Strength.Towards(Current == State.dead || Current == State.wait && Fuzzy ? 1 : 0, LookRate * seconds);
    }

    protected override void OnDraw(IGraphics graphics)
    {
        var amount = Current == State.normal
            ? new Vector4(Noise, MathF.Ceiling(Flake * Node.Canvas!.Unit), 0, Scene.Frame / 2 % 89 * 0.618f % 1)
            : new Vector4(Strength, Strength * MostBlur, 0, 0);
        image.Look = amount.X == 0 ? null : Shader(graphics);
        image.Look?.Set(ScreenShaders.Amount, amount);
    }

    protected override void OnDestroy()
    {
        foreach (var shader in shaders.Values) shader.Dispose();
    }

    ILook Shader(IGraphics graphics)
    {
        if (shaders.TryGetValue(Current, out var shader)) return shader;
        string body = Current switch { State.normal => ScreenShaders.Noise, State.dead => ScreenShaders.Grey, _ => ScreenShaders.Frosted };
        return shaders[Current] = graphics.CreateLook(body, ScreenShaders.Amount);
    }

    void OnFuzzy(bool fuzzy)
    {
        if (Current == State.wait) Fuzzy = fuzzy;
    }
}
