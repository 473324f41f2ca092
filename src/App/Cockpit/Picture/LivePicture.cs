using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;

namespace Wheelhouse.Cockpit;

/// <summary>Shows in its image what the robot's camera sees, the real robot's or the simulated one's, as long as it is shown.</summary>
public sealed class LivePicture : Component
{
    const float SearchSeconds = 0.25f;

    [At(".")] readonly Image mImageTex = null!;
    IControl? mController;
    Camera? mSimulated;
    RawFrames? mRaw;
    bool mListens;

    /// <summary>Whether there is a robot to see through.</summary>
    public bool IsConnect => mController is { IsConnect: true };

    /// <summary>Shows a frame from memory in place of the video. One of the wrong length is dropped.</summary>
    public void onUpdateTextureData(byte[] rgb, int length)
    {
        if (length != RawFrames.Length) Debuger.LogWarning($"A raw frame has {length} bytes, not {RawFrames.Length}");
        else if (Scene.Graphics is { } graphics) mImageTex.Texture = (mRaw ??= new(graphics)).Load(rgb);
    }

    /// <summary>Shows a texture that somebody else draws the video into.</summary>
    public void onUpdateTexture(ITexture? texture, int width, int height) => mImageTex.Texture = texture;

    protected override void OnEnable() => Run(Connect());

    protected override void OnDisable()
    {
        if (mListens)
        {
            ZylVideoController.Instance.stopListenVideo(onUpdateTexture);
            RenderHook.It.Release(mImageTex);
        }
        if (mSimulated?.Screen == mImageTex) mSimulated.Screen = null;
        mController = null;
        mSimulated = null;
        mListens = false;
        mImageTex.Texture = null;
    }

    protected override void OnDraw(IGraphics graphics)
    {
        // The simulated camera fills one image; when that is gone, or lies hidden below this one, this one has its turn
        if (mSimulated is { Running: true } && (mSimulated.Screen is not { Running: true } other || IsHiddenBelow(other)))
            mSimulated.Screen = mImageTex;
        bool shows = mImageTex.Texture is not null || mSimulated is { Running: true } && mSimulated.Screen == mImageTex;
        mImageTex.Color = shows ? Color.White : Color.Black;
    }

    protected override void OnDestroy() => mRaw?.Dispose();

    bool IsHiddenBelow(Image other) => other.Node.IsBefore(Node) && other.Node.Canvas?.Hides(other) == true;

    IEnumerator<Wait> Connect()
    {
        var mode = ControllerFactory.IsSimulated ? ConnectMode.UnReal : ConnectMode.Real;
        while (true)
        {
            mController = ControllerFactory.GetControl(mode);
            if (mController is not null) break;
            yield return Wait.Seconds(SearchSeconds);
        }
        if (mode == ConnectMode.Real)
        {
            mListens = true;
            RenderHook.It.Take(mImageTex);
            ZylVideoController.Instance.startListenVideo(onUpdateTexture);
            yield break;
        }
        while (true)
        {
            mSimulated = Scene.All<VirtualCamera>().FirstOrDefault()?.Camera;
            if (mSimulated is not null) break;
            yield return Wait.Seconds(SearchSeconds);
        }
        mSimulated.Screen = mImageTex;
        mImageTex.Color = Color.White;
    }
}
