namespace Wheelhouse.Workbench;

/// <summary>Networks to fill a list with. None of them can be joined.</summary>
sealed class SampleWiFi(int count) : ISystemWiFi
{
    static readonly string[] names = ["Harbour school", "Library", "Lighthouse", "Guest", "Classroom 3", "Workshop"];

    public IReadOnlyList<WiFiNetwork> List() =>
        [.. Enumerable.Range(0, count).Select(i => new WiFiNetwork(i < names.Length ? names[i] : $"Room {i}", $"02:00:00:00:00:{i:x2}"))];

    public WiFiNetwork? Current() => null;
    public bool Join(WiFiNetwork network, string? password) => false;
    public bool HasCable() => false;
    public bool OpenSettings() => false;
}
