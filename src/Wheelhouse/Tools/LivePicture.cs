/*
 * Puts each texture that the video controller hands over into the image on its node, from start
 * until destruction; the node must already carry that image.
 */
using Engine;
using Wheelhouse.Bridge;

namespace Wheelhouse.Tools;

/// <summary>Shows in its image what the robot's camera sees.</summary>
sealed class LivePicture : Component
{
    protected override void OnStart()
    {
        Node.Add<ZylCamera>();
        Node.Get<Image>()!.Opaque = true;
        ZylVideoController.Instance.startListenVideo(Show);
    }

    protected override void OnDestroy() => ZylVideoController.Instance.stopListenVideo(Show);

    void Show(ITexture? texture, int width, int height) => Node.Get<Image>()!.Texture = texture;
}
