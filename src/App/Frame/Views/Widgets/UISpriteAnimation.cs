/*
 * Steps through the children with a coroutine that waits 1 / FPS seconds before each change.
 * Enabling it resets to frame 0 and may start it, while disabling only halts it. mCurFrame
 * outlives a pause, so Play goes on from the frame that is showing.
 */
using Engine;

namespace Wheelhouse.Frame;

/// <summary>A frame animation. Its frames are its children, of which it shows one at a time.</summary>
public sealed class UISpriteAnimation : Component
{
    FrameTask? mPlaying;
    int mCurFrame;

    public float FPS { get; set; } = 5;
    public bool AutoPlay { get; set; }
    public bool Loop { get; set; }
    public bool Foward { get; private set; } = true;
    public bool IsPlaying => mPlaying is { Done: false };
    public int FrameCount => Node.Children.Count;

    public void Play() => Play(forward: true);
    public void PlayReverse() => Play(forward: false);
    public void Pause() => mPlaying?.Stop();

    public void Stop()
    {
        Pause();
        SetSprite(0);
    }

    public void Rewind()
    {
        Stop();
        Play();
    }

    public void SetSprite(int frame)
    {
        mCurFrame = frame;
        for (int i = 0; i < FrameCount; i++) Node.Children[i].Active = i == frame;
    }

    protected override void OnEnable()
    {
        if (AutoPlay) Rewind();
        else Stop();
    }

    protected override void OnDisable() => Pause();

    void Play(bool forward)
    {
        Foward = forward;
        // While it runs, Play only turns the direction, which Steps reads again at each frame.
        if (!IsPlaying && FrameCount > 0) mPlaying = Run(Steps());
    }

    IEnumerator<Wait> Steps()
    {
        while (true)
        {
            yield return Wait.Seconds(1 / FPS);
            int next = mCurFrame + (Foward ? 1 : -1);
            if (!Loop && (next < 0 || next == FrameCount)) yield break;
            // FrameCount is added to keep the remainder from being negative: with 4 frames, a step
            // back from 0 gives (-1 + 4) % 4 = 3.
            SetSprite((next + FrameCount) % FrameCount);
        }
    }
}
