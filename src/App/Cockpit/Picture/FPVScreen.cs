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
    [At("Screen")] readonly ScreenLooks looks = null!;
    Subscriptions subscriptions = null!;
    bool sounds;

    protected override void OnEnable()
    {
        looks.IsInterferance = false;
        sounds = !GlobeValue.IsSimulator;
        if (sounds) ZylAudioController.Instance.StartPlayAudio();
        subscriptions = new(ControllerFactory.Current);
        subscriptions.Robot(ZylKeys.ZylVyrmekSystemConnection, OnRobotIsConnect);
        subscriptions.Bus(Event_RobotBeHited, (int side) => effects.Hieted(side));
        subscriptions.Bus(Event_RobotFire, _ => effects.Fire());
        subscriptions.Bus(Event_RobotInterference, (bool disturbed) => looks.IsInterferance = disturbed);
        subscriptions.Bus(Event_RobotHPChange, OnRobotHPChange);
    }

    protected override void OnDisable()
    {
        subscriptions.Dispose();
        if (sounds) ZylAudioController.Instance.StopPlayAudio();
    }

    /// <summary>Only the normal look shows that the robot is gone.</summary>
    void OnRobotIsConnect(bool connected)
    {
        if (!connected) effects.SetStateNormal();
    }

    void OnRobotHPChange(float health, float most)
    {
        if (most > 0 && (int)health == 0) HandheldVibrate.CreateVibrateLevel3();
        else if (health > 0 && health < most) HandheldVibrate.CreateVibrateLevel2();
        if (health > 0) effects.SetStateNormal();
        else effects.SetStateDead();
    }
}
