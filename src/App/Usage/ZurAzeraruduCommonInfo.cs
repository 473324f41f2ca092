/*
 * Gathers its values in property initializers, so the machine's details are read once, when
 * ZurAzeraruduContext creates the object, and stay as they were then. Only Token, Language,
 * Country and CountryCode can be set later, which the context does in its handlers.
 */
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using Wheelhouse.Services;

namespace Wheelhouse.Usage;

/// <summary>What holds for all usage records: the machine, the application, the user and the country.</summary>
public sealed class ZurAzeraruduCommonInfo
{
    public string UUID { get; } = Configuration.Current.DeviceId;
    public string Brand { get; } = ZylControllerManager.Instance.GetNativeController().GetBrand();
    public string Model { get; } = ZylPlatform.DeviceModel;
    /// <summary>
    /// Fractions are cut off, not rounded: 1919.8 by 1080 gives "1919 x 1080". A later change of
    /// the screen's size doesn't show here.
    /// </summary>
    public string Size { get; } = $"{(int)Application.Current.Scene.Screen.X} x {(int)Application.Current.Scene.Screen.Y}";
    public string OSType => "2";
    public string OSVersion { get; } = Environment.OSVersion.VersionString;
    /// <summary>
    /// Empty until the context finds a login token; Valid tests it apart, since Printable leaves it
    /// out.
    /// </summary>
    public string Token { get; set; } = "";
    public string Language { get; set; } = $"{Languages.CurrentLanguageType}";
    public string Version => Application.Version;
    public string Country { get; set; } = "";
    public string CountryCode { get; set; } = "";
    public string Channel => "GooglePlay";

    /// <summary>Whether everything is known.</summary>
    public bool Valid => Token != "" && Array.TrueForAll(Printable, static one => one.Value != "");

    /// <summary>All but the token, which is a secret.</summary>
    public (string Name, string Value)[] Printable =>
    [
        (nameof(UUID), UUID), (nameof(Brand), Brand), (nameof(Model), Model), (nameof(Size), Size),
        (nameof(OSType), OSType), (nameof(OSVersion), OSVersion), (nameof(Version), Version), (nameof(Language), Language),
        (nameof(Country), Country), (nameof(CountryCode), CountryCode), (nameof(Channel), Channel),
    ];
}
