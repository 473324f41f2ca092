/*
 * Counts the pictures that show the robot's video and keeps one shared ZylCamera for them: the
 * first Take adds it, the last Release destroys it. Each Take therefore needs its Release.
 */
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;

namespace Wheelhouse.Cockpit;

/// <summary>Has the robot's video drawn once a frame, as long as any picture shows it that no page covers.</summary>
sealed class RenderHook
{
    readonly List<Image> mPictures = [];
    ZylCamera? mZylCamera;

    public static RenderHook It => Application.Current.Part<RenderHook>();

    public void Take(Image picture)
    {
        mPictures.Add(picture);
        if (mPictures.Count > 1) return;
        mZylCamera = UIViewRoot.Instance!.Node.Add<ZylCamera>();
        Debuger.LogWarning($"race----->{Owner(picture)} add zylCamera");
        // Evaluated anew at each call, so pictures taken later count too. A picture without a
        // canvas counts as seen.
        mZylCamera.IsSeen = () => mPictures.Exists(static image => image.Node.Canvas?.Hides(image) != true);
    }

    public void Release(Image picture)
    {
        mPictures.Remove(picture);
        // Other pictures still need the shared camera.
        if (mPictures.Count > 0) return;
        Debuger.LogWarning($"race----->{Owner(picture)} destroy zylCamera");
        mZylCamera?.Destroy();
    }

    static string Owner(Image picture) => picture.Node.GetInParents<FPVScreen>() is null ? "toolScreen" : "fpvscreen";
}
