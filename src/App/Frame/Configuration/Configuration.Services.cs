namespace Wheelhouse;

public sealed partial class Configuration
{
    /// <summary>A random name by which online services know this installation; it says nothing about the machine or its user.</summary>
    public string DeviceId => Generated(32);

    /// <summary>What an analytics library is started with. Ours writes a file and needs neither.</summary>
    public string AnalyticsAppId => Value("");
    public string AnalyticsAppKey => Value("");

    /// <summary>What the system's browser opens. All else is asked by the program, which may send passwords and tokens.</summary>
    static readonly string[] linked = ["agreement", "www", "repair", "chat"];

    Dictionary<string, string?> Hosts => Value<Dictionary<string, string?>>([]);

    /// <summary>
    /// Where an online service is, from "Hosts": over https, unless it is written with a scheme of its own.
    /// Without an entry, a name that leads nowhere on the internet.
    /// </summary>
    public string Address(string service)
    {
        string host = (Hosts.GetValueOrDefault(service) ?? $"{service}.invalid").TrimEnd('/');
        return host.Contains("://") ? host : $"https://{host}";
    }

    /// <summary>Whether "Hosts" names a service.</summary>
    public bool HasHost(string service) => Hosts.GetValueOrDefault(service) is not null;

    void CheckHosts()
    {
        foreach (var (service, host) in Hosts)
        {
            if (!Uri.TryCreate(Address(service), UriKind.Absolute, out var address) || !address.IsWellFormedOriginalString())
                throw new ConfigurationException($"{path}: \"{host}\" is no address");
            if (address.Scheme != "https" && !address.IsLoopback && !linked.Contains(service))
                throw new ConfigurationException($"{path}: \"{host}\" is another machine, so it must be asked over https");
        }
    }
}
