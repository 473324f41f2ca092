namespace Wheelhouse.Bridge;

/// <summary>What the device library does for the application on the machine that both run on.</summary>
public enum ZylNativeFunctionKeys
{
    // Asked for without payload; told, as a text, then and at every change.
    WiFiSSID = 0,
    WiFiBSSID = 1,

    PlaySystemSound = 2,

    // Read at once, as texts.
    BuildVersion = 3,
    CountryCodeFromSIM = 4,
    IsSurports5G = 5,

    /// <summary>Told as a 32-bit number, what became of a file: 0 not allowed, 1 failed, 2 saved, 3 saved among the pictures.</summary>
    ShareFile = 6,

    /// <summary>Copies a file to the user's pictures.</summary>
    SaveToLocalAlbum = 7,

    /// <summary>Told as a 32-bit number: 0 in the background, 1 in the foreground, 2 active, 3 inactive.</summary>
    APPStatus = 8,

    UserAgent = 9,
    OpenSettingsView = 10,
    EnableAccelerometerInfoPush = 11,

    /// <summary>Told as a text of three numbers: "x,y,z".</summary>
    AcceleromaterInfoPush = 12,

    MemoryAllocError = 13,

    /// <summary>Asked for without payload; told as JSON: the networks in reach.</summary>
    RefreshWiFiList = 14,

    GetWiFiList = 15,

    /// <summary>Joins the network of a <see cref="WiFiSelection"/>; the result is told as a number in text form.</summary>
    WLANWiFiSelection = 16,

    /// <summary>Read at once, as a 32-bit number.</summary>
    EthernetConnectivity = 17,

    EnableLog = 18,

    // Read at once, as 32-bit numbers.
    NotchHeight = 19,
    GetBrightness = 20,

    SetBrightness = 21,
    ShowWindow = 22,
    HideWindow = 23,

    /// <summary>Answered by a text for each file that was chosen, then by an empty one.</summary>
    OpenFileDialog = 24,

    /// <summary>Read at once, as a 32-bit number.</summary>
    GetLocationServiceEnabled = 25,
}
