/*
 * Hands the scene its functions for playing sounds, advances the sounds in each late update, and
 * starts the menu music when the menu state announces itself.
 */
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Shell;

/// <summary>Connects the program with its sounds: widgets play them by name, the menu has its music.</summary>
sealed class SceneSounds : Component
{
    Sounds sounds = null!;

    protected override void OnCreate()
    {
        sounds = Application.Current.Part<Sounds>();
        Scene.PlaySound = name => sounds.Play(name);
        Scene.PlayStep = sounds.PlaySlider;
        Scene.Focus.MovedByGamepad += () => sounds.Play("slider_tick", volume: 0.5f);
        this.Bus(CommonEventID.Event_Logic_StateEnter, OnStateEnter);
    }

    protected override void OnLateUpdate(float seconds)
    {
        sounds.InBackground = !Scene.Input.Focused;
        sounds.Step(seconds);
    }

    protected override void OnDestroy() => sounds.Dispose();

    void OnStateEnter(string state)
    {
        // The event carries the name of the state's type, as ApplicationState.SendEnter sends it,
        // so renaming StateMenu keeps both sides in step.
        if (state == nameof(StateMenu)) EffectMusic.Instance!.Play("menu_loop");
    }
}
