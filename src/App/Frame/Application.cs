using System.Collections.Concurrent;
using Engine;

namespace Wheelhouse;

/// <summary>
/// Everything that belongs to one running application: its scene, the bus, the clocks, the stores, the flags.
/// Their static classes forward to the application that the calling code runs in, so several can live side by side.
/// </summary>
public sealed class Application
{
    static readonly AsyncLocal<Application?> current = new();

    readonly ConcurrentDictionary<Type, object> parts = new();

    /// <summary>The version that users see.</summary>
    public static string Version { get; } = typeof(Application).Assembly.GetName().Version!.ToString(3);

    /// <summary>What the application shows and where its time passes; also the way from other threads to the main one.</summary>
    public Scene Scene { get; }

    /// <summary>The folder that holds everything the program writes.</summary>
    public string Folder { get; }

    public Application(Scene scene, string folder)
    {
        (Scene, Folder) = (scene, folder);
        scene.Enter = Enter;
        Enter();
    }

    public static Application Current => current.Value ?? throw new InvalidOperationException("No application runs here");

    /// <summary>
    /// Has the calling code, and every thread that it starts from now on, run in this application. Its scene enters by itself.
    /// </summary>
    public void Enter() => current.Value = this;

    /// <summary>The application's one instance of a class, made when it is first asked for.</summary>
    public T Part<T>() where T : class, new()
    {
        if (parts.TryGetValue(typeof(T), out object? part)) return (T)part;
        lock (parts) return (T)parts.GetOrAdd(typeof(T), static _ => new T());
    }

    /// <summary>Makes this the application's instance of a class, for whoever asks from now on.</summary>
    public void SetPart<T>(T part) where T : class => parts[typeof(T)] = part;

    /// <summary>Forgets the application's instance of a class, so that the next one who asks gets a new one.</summary>
    public void DropPart<T>() where T : class => parts.TryRemove(typeof(T), out _);
}
