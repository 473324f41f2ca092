using Engine;

namespace Wheelhouse.Bridge;

/// <summary>
/// The textures that the device library draws into. Its events are bytes, so it tells of a texture by its number;
/// 0 stands for none, as without a window.
/// </summary>
public sealed class ZylTextures
{
    readonly List<ITexture> textures = [];

    static List<ITexture> All => Application.Current.Part<ZylTextures>().textures;

    public static long Add(ITexture texture)
    {
        All.Add(texture);
        return All.Count;
    }

    public static ITexture? Find(long number) => number > 0 && number <= All.Count ? All[(int)number - 1] : null;
}
