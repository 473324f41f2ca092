using System.Collections.Concurrent;

namespace Wheelhouse;

/// <summary>
/// Everything that belongs to one running application: the bus, the clocks, the stores, the flags.
/// Their static classes are doors to the application that the calling code runs in, so several can live side by side.
/// </summary>
public sealed class Application
{
    static readonly AsyncLocal<Application?> current = new();

    readonly ConcurrentDictionary<Type, object> parts = new();

    /// <summary>The version that users see.</summary>
    public static string Version { get; } = typeof(Application).Assembly.GetName().Version!.ToString(3);

    /// <summary>The folder that holds everything the program writes.</summary>
    public string Folder { get; }

    /// <summary>Where the time of day comes from.</summary>
    public TimeProvider Clock { get; }

    /// <summary>Where chance comes from; with the same seed the same run happens again.</summary>
    public Random Chance { get; }

    /// <summary>From here on the calling code, and every thread it starts, runs in this application.</summary>
    public Application(string folder, TimeProvider clock, Random chance)
    {
        (Folder, Clock, Chance) = (folder, clock, chance);
        current.Value = this;
    }

    public static Application Current => current.Value ?? throw new InvalidOperationException("No application runs here");

    /// <summary>The application's one instance of a class, made when it is first asked for.</summary>
    public T Part<T>() where T : class, new()
    {
        if (parts.TryGetValue(typeof(T), out object? part)) return (T)part;
        lock (parts) return (T)parts.GetOrAdd(typeof(T), static _ => new T());
    }
}
