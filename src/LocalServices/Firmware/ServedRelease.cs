/*
 * Holds the releases on offer and renders them in two forms: a JSON list of all, and an XML
 * description of one with its modules. FirmwareService picks a release by its version, then asks
 * it for the description or a module. All has to stay above List, because static initializers run
 * in the order of the text and List is built from All.
 */
using System.Net;
using System.Xml.Linq;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Wheelhouse.Services;

/// <summary>One release of the virtual robot's firmware.</summary>
/// <param name="notes">In English, Chinese and Japanese, a line for each item.</param>
sealed class ServedRelease(string version, string date, string gamePadVersion, (string En, string Zh, string Ja) notes)
{
    /// <summary>
    /// The gamepad's module has a version of its own. Where two releases share it, as the first two
    /// do, that file has the same bytes in both. A size must leave room for the module's first
    /// line, or making its bytes throws; it should also be a multiple of 8, since a shorter rest
    /// stays zero.
    /// </summary>
    readonly ServedModule[] modules =
    [
        new("0100", version, 1_048_576), new("0300", version, 262_144), new("0400", version, 196_608),
        new("0600", gamePadVersion, 65_536),
    ];

    /// <summary>All releases, from old to new.</summary>
    public static ServedRelease[] All { get; } =
    [
        new("00.05.0400", "2025/11/18", "01.00.0012", (
            "An older generation of the virtual robot’s firmware\nWheelhouse asks for an update before it drives",
            "虚拟机器人的上一代固件\nWheelhouse 会在驾驶前要求更新",
            "バーチャルロボットの旧世代ファームウェア\n操縦する前にアップデートが必要です")),
        new("00.06.0100", "2026/02/03", "01.00.0012", (
            "The firmware that the virtual robot comes with",
            "虚拟机器人的出厂固件",
            "バーチャルロボットに最初から入っているファームウェア")),
        new("00.06.0200", "2026/05/12", "01.00.0020", (
            "New firmware for camera, chassis and gimbal\nA new version for the gamepad, in the settings\n"
                + "Your settings and programs stay as they are\nThe virtual robot drives as before",
            "摄像头、底盘和云台的新固件\n手柄也有新版本，可在设置中更新\n你的设置和程序保持不变\n虚拟机器人的驾驶方式不变",
            "カメラ、シャーシ、ジンバルの新しいファームウェア\nコントローラーの新バージョンは設定から\n"
                + "設定とプログラムはそのまま残ります\nバーチャルロボットの走りは変わりません")),
    ];

    /// <summary>The list of all versions, as JSON.</summary>
    public static string List { get; } = new JArray(All.Select(release => release.Entry())).ToString(Formatting.None);

    public string Version => version;

    /// <summary>
    /// Both must match. In release 00.06.0200, module "0600" is found as "01.00.0020" but not as
    /// "00.06.0200".
    /// </summary>
    public ServedModule? Find(string? id, string? moduleVersion) =>
        Array.Find(modules, module => module.Id == id && module.Version == moduleVersion);

    /// <summary>The release's description. Where a real one begins with a signature, this has a line of text.</summary>
    public string Description(string product) => "Wheelhouse\n" + new XElement("zyl", new XElement("device", new XAttribute("id", product),
        new XElement("firmware", new XElement("release", new XAttribute("version", version), new XAttribute("from", date),
            modules.Select(Element)))));

    /// <summary>
    /// Reading Digest makes the module's bytes, so the first description of a release costs more
    /// than later ones. The hash is of the very bytes that a download sends.
    /// </summary>
    static XElement Element(ServedModule module) => new("module", new XAttribute("id", module.Id),
        new XAttribute("version", module.Version), new XAttribute("size", module.Size), new XAttribute("md5", module.Digest),
        module.FileName);

    /// <summary>
    /// Notes are URL-encoded: a space becomes "+" and a line break "%0a", so a reader has to decode
    /// them before splitting them into lines.
    /// </summary>
    JObject Entry() => new()
    {
        ["product_version"] = version,
        ["flow"] = "release",
        ["released_time"] = date,
        ["release_note"] = new JObject
        {
            ["en"] = WebUtility.UrlEncode(notes.En),
            ["zh_cn"] = WebUtility.UrlEncode(notes.Zh),
            ["ja"] = WebUtility.UrlEncode(notes.Ja),
        },
    };
}
