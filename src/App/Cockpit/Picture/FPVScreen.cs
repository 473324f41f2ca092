/*
 * Connects robot events to the picture's effects while the node is enabled. OnEnable starts the
 * robot's audio and subscribes; OnDisable reverses both, so each enabling begins with fresh
 * subscriptions.
 */
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Frame.CommonEventID;

namespace Wheelhouse.Cockpit;

/// <summary>The cockpit's live picture: lets the robot be heard, and shows in the picture what happens to it.</summary>
public sealed class FPVScreen : Component
{
    [At("Screen")] readonly EffectScreen effects = null!;
    Subscriptions subscriptions = null!;
    bool sounds;

    protected override void OnEnable()
    {
        Node.Get<ScreenLooks>("Screen").IsInterferance = false;   // not through the effects, which are created after this
        // Kept in a field so that OnDisable stops the audio exactly when it was started, even if
        // the simulation mode has changed since.
        sounds = !ControllerFactory.IsSimulated;
        if (sounds) ZylAudioController.Instance.StartPlayAudio();
        subscriptions = new(ControllerFactory.Current);
        subscriptions.Robot(ZylKeys.ZylVyrmekSystemConnection, OnRobotIsConnect);
        subscriptions.Bus(Event_RobotBeHited, OnRobotBehited);
        subscriptions.Bus(Event_RobotFire, OnRobotFire);
        subscriptions.Bus(Event_RobotInterference, OnRobotInterference);
        subscriptions.Bus(Event_RobotHPChange, OnRobotHPChange);
    }

    protected override void OnDisable()
    {
        subscriptions.Dispose();
        if (sounds) ZylAudioController.Instance.StopPlayAudio();
    }

    /// <summary>
    /// Only false has an effect in the setter: it brings back the normal look.
    /// </summary>
    void OnRobotIsConnect(bool connected) => effects.IsConnect = connected;
    void OnRobotBehited(int armor) => effects.Hieted(armor);
    void OnRobotFire() => effects.Fire();
    void OnRobotInterference(bool jammed) => effects.IsInterferance = jammed;

    void OnRobotHPChange(float health, float most)
    {
        // With a maximum of 100, health 0 gives the level 3 vibration, 60 gives level 2 and 100
        // none. A maximum of 0 never vibrates, but the look below still follows the health.
        if (most > 0 && (int)health == 0) HandheldVibrate.CreateVibrateLevel3();
        else if (health > 0 && health < most) HandheldVibrate.CreateVibrateLevel2();
        if (health > 0) effects.SetStateNormal();
        else effects.SetStateDead();
    }
}
