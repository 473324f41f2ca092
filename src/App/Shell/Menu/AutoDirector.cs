using Engine;
using Wheelhouse.World;

namespace Wheelhouse.Shell;

/// <summary>Lets the robot on the stage beside it show something when the user chooses it.</summary>
public sealed class AutoDirector : Component
{
    /// <summary>Where each clip lies on the robot's timeline, in seconds.</summary>
    static readonly (float Start, float End)[] mAnimClips = [(0, 3), (4.17f, 7), (8, 12.5f), (13, 15.5f), (18, 18.3f)];

    [At(".")] readonly RobotStage stage = null!;
    float time, end;

    public bool isPlaying => time < end;

    /// <summary>A random clip. While one plays, no other begins.</summary>
    void Play()
    {
        if (!isPlaying) (time, end) = mAnimClips[Scene.Random.Next(mAnimClips.Length)];
    }

    protected override void OnCreate() => stage.RobotPicture.Node.SetParent(Node.Parent, keepPlace: false);

    protected override void OnUpdate(float seconds)
    {
        if (!isPlaying) return;
        time = Math.Min(time + seconds, end);
        stage.Gesture = RobotTimeline.At(time);
    }
}
