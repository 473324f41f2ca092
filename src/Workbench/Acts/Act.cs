namespace Wheelhouse.Workbench;

/// <summary>
/// A lesson with the whole program, played from empty data folders with nothing but mouse, keys and gamepad.
/// An act may read any state, to steer and to check, but changes none by other means.
/// </summary>
public abstract class Act
{
    public static IEnumerable<string> Names => Catalog.Create<Act>().Select(static act => act.Name);

    string Name => GetType().Name[..^nameof(Act).Length];

    /// <summary>Plays an act on a thread of its own, since it waits for work that the pool's threads do.</summary>
    public static Task<string[]> Start(string name, int seed) =>
        Task.Factory.StartNew(() => Play(name, seed), TaskCreationOptions.LongRunning);

    /// <param name="seed">Decides language, window size, the pace of the clicks and what the pupils choose.</param>
    /// <returns>What went wrong, each line beginning with the act and the seed.</returns>
    public static string[] Play(string name, int seed)
    {
        var act = Catalog.Create<Act>().FirstOrDefault(act => act.Name == name) ?? throw new FormatException($"There is no act {name}");
        var room = new Classroom(seed);
        try { act.Play(room); }
        catch (Exception error) { room.Fail($"{error}\n{room.Situation}"); }
        finally { room.Dispose(); }
        return [.. room.Faults.Select(fault => $"{name}, seed {seed}: {fault}")];
    }

    private protected abstract void Play(Classroom room);
}
