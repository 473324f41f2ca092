using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Battle;

/// <summary>A small choice of photo, video or neither. It only shows and reports the choice; the capture panel captures.</summary>
public sealed class UIPausePanel : Component
{
    const float PhotoSeconds = 0.34f, ExitSeconds = 0.3f;

    [At(".")] readonly Animator animator = null!;

    void OnTakePhoto()
    {
        Debuger.Log("----photo button click");
        Leave("TakePhoto", PhotoSeconds);
    }

    void OnStartRecordVideo()
    {
        OnExit();
        var stop = Node.Parent!["StopRecordButton"];
        stop.Active = true;
        stop.Get<Text>("RecordTimeText").Value = TimeTexts.Clock(0);
        EventMachine.SendEvent(CommonEventID.Event_RobotRecordVideo, true);
    }

    void OnExit() => Leave("Exit", ExitSeconds);

    void Leave(string clip, float seconds)
    {
        animator.Play(clip);
        Scene.Tweens.Delay(this, seconds, () => Node.Active = false);
    }
}
