using Engine;

namespace Wheelhouse.Frame;

/// <summary>Plays a row of pictures on the image beside it, forward or backward.</summary>
public sealed class UISpriteAnimation : Component
{
    [At(".")] readonly Image ImageSource = null!;

    FrameTask? playing;
    int mCurFrame;

    public List<Bitmap> SpriteFrames { get; set; } = [];

    public float FPS { get; set; } = 5;

    public bool AutoPlay { get; set; }

    public bool Loop { get; set; }

    public bool IsPlaying { get; private set; }

    public bool Foward { get; private set; } = true;

    public int FrameCount => SpriteFrames.Count;

    /// <summary>Shows a picture at its own size.</summary>
    public void SetSprite(int index)
    {
        var sprite = ImageSource.Bitmap = SpriteFrames[index];
        Node.Size = new(sprite.Width, sprite.Height);
    }

    public void Play() => Play(forward: true);

    public void PlayReverse() => Play(forward: false);

    public void Pause() => IsPlaying = false;

    public void Stop()
    {
        playing?.Stop();
        (mCurFrame, IsPlaying) = (0, false);
        if (FrameCount > 0) SetSprite(0);
    }

    public void Rewind()
    {
        Stop();
        Play();
    }

    protected override void OnEnable() => Rewind();

    protected override void OnStart()
    {
        if (!AutoPlay) Stop();
    }

    protected override void OnDisable() => Stop();

    void Play(bool forward)
    {
        Foward = forward;
        if (IsPlaying || FrameCount == 0) return;
        playing?.Stop();
        // After a run to one end it goes on from the last picture shown
        (mCurFrame, IsPlaying) = (Math.Clamp(mCurFrame, 0, FrameCount - 1), true);
        playing = Run(ShowFrames());
    }

    IEnumerator<Wait> ShowFrames()
    {
        while (mCurFrame >= 0 && mCurFrame < FrameCount)
        {
            while (!IsPlaying) yield return Wait.Frame;
            SetSprite(mCurFrame);
            yield return Wait.Seconds(1 / FPS);
            mCurFrame += Foward ? 1 : -1;
            if (Loop) mCurFrame = (mCurFrame + FrameCount) % FrameCount;
        }
        IsPlaying = false;
    }
}
