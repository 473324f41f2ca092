using System.Security.Cryptography;
using Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Wheelhouse.Bridge;

namespace Wheelhouse;

/// <summary>
/// What belongs to one installation, from the file configuration.json that only its user can read.
/// A value that is missing there has its default; one that must differ everywhere is drawn at the first start and written into it.
/// </summary>
public sealed class Configuration
{
    readonly string path = Path.Combine(Application.Current.Folder, "configuration.json");
    readonly JObject values;
    readonly Dictionary<string, string?> hosts;

    public static Configuration Current => Application.Current.Part<Configuration>();

    /// <summary>Where a robot is reached that has a Wi-Fi network of its own.</summary>
    public string RobotAddress { get; }

    /// <summary>The robot's port for its link.</summary>
    public int LinkPort { get; }

    /// <summary>The port on which robots are heard that look for this machine.</summary>
    public int BroadcastPort { get; }

    /// <summary>The robot's port for the answer to that.</summary>
    public int AnswerPort { get; }

    /// <summary>The address at which everyone on the local network hears.</summary>
    public string Everyone { get; }

    /// <summary>The port for announcements among applications.</summary>
    public int AnnouncementPort { get; }

    /// <summary>The port of devices that wait for a Wi-Fi password, the one it comes from, and the group it may be told to.</summary>
    public int PasswordPort { get; }
    public int PasswordSourcePort { get; }
    public string PasswordGroup { get; }

    /// <summary>By which online services know this installation; it says nothing about the machine or its user.</summary>
    public string DeviceId { get; }

    /// <summary>The 32 characters that encipher the settings, rules and statistics. With another key those files are lost.</summary>
    public string StoreKey { get; }

    /// <summary>Hides robots' broadcasts, pairing codes and preferences from a glance. Robots have the same.</summary>
    public ZylCommonAlgorithm Scrambler { get; }

    public Configuration()
    {
        values = Checked(() => File.Exists(path) ? JObject.Parse(File.ReadAllText(path)) : []);
        RobotAddress = Value(nameof(RobotAddress), "192.168.2.1");
        LinkPort = Value(nameof(LinkPort), 10607);
        BroadcastPort = Value(nameof(BroadcastPort), 45678);
        AnswerPort = Value(nameof(AnswerPort), 56789);
        Everyone = Value(nameof(Everyone), "255.255.255.255");
        AnnouncementPort = Value(nameof(AnnouncementPort), 22043);
        PasswordPort = Value(nameof(PasswordPort), 20607);
        PasswordSourcePort = Value(nameof(PasswordSourcePort), 30607);
        PasswordGroup = Value(nameof(PasswordGroup), "224.2.2.2");
        StoreKey = Drawn(nameof(StoreKey), 32);
        DeviceId = Drawn(nameof(DeviceId), 32);
        Scrambler = Value(nameof(Scrambler), new ZylCommonAlgorithm(Start: 0x5A, Addend: 0xB7, Mask: 0xC5));
        hosts = Value<Dictionary<string, string?>>("Hosts", []);
        foreach (var (service, host) in hosts)
            if (!Uri.IsWellFormedUriString(Address(service), UriKind.Absolute))
                throw new ConfigurationException($"{path}: \"{host}\" is no address");
    }

    /// <summary>
    /// A secret that the device library keeps for the application.
    /// Program files are read on other machines, too, so theirs are the same everywhere.
    /// </summary>
    public string Secret(ZylKeyChainIndex index) => index switch
    {
        ZylKeyChainIndex.ZylDspEncryptKey => Value("ProgramKey", "vT3qXw8LrB6nYk2e"),
        ZylKeyChainIndex.ZylDspEncryptVector => Value("ProgramVector", "Hd9sMz4PuC7gJf5a"),
        ZylKeyChainIndex.ZylUCParamEncryptVector => Drawn("AccountVector", 16),
        ZylKeyChainIndex.ZylBulletinSignatureKey => Drawn("BulletinKey", 32),
        ZylKeyChainIndex.ZylBulletinSecretID => Drawn("BulletinId", 32),
        ZylKeyChainIndex.ZylUCSecretKeyForDebug or ZylKeyChainIndex.ZylUCSecretKeyForRelease =>
            Value<string?>("AccountKey", null) ?? Drawn("AccountKey", 32),   // another service's key may have any length
        _ => "",
    };

    T Value<T>(string name, T otherwise) => values[name] is { } value ? Checked(value.ToObject<T>) ?? otherwise : otherwise;

    string Drawn(string name, int length) => Checked(() =>
    {
        if (values[name] is null)
        {
            values[name] = RandomNumberGenerator.GetHexString(length, lowercase: true);
            Files.Replace(path, values.ToString(), secret: true);
        }
        string value = $"{values[name]}";
        return value.Length == length ? value : throw new FormatException($"{name} must have {length} characters");
    });

    /// <summary>Going on without the file would draw new keys, and so cost the user all that the old ones guard.</summary>
    T Checked<T>(Func<T> read)
    {
        try { return read(); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or JsonException or FormatException
            or ArgumentException or OverflowException)
        {
            throw new ConfigurationException($"{path}: {error.Message}");
        }
    }

    /// <summary>
    /// Where an online service is, from "Hosts": over https, unless it is written with a scheme of its own.
    /// Without an entry, a name that leads nowhere on the internet.
    /// </summary>
    public string Address(string service)
    {
        string host = (hosts.GetValueOrDefault(service) ?? $"{service}.invalid").TrimEnd('/');
        return host.Contains("://") ? host : $"https://{host}";
    }
}
