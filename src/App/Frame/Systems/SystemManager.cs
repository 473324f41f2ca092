namespace Wheelhouse.Frame;

/// <summary>The running systems, in the order in which they were started; of each class one at a time.</summary>
public sealed class SystemManager
{
    readonly List<ISystem> mSystemList = [];

    static List<ISystem> Systems => Application.Current.Part<SystemManager>().mSystemList;

    public static T StartSystem<T>() where T : ISystem => (T)StartSystem(typeof(T));

    public static ISystem StartSystem(Type type)
    {
        if (FindSystem(type) is not null) throw new ArgumentException($"StartSystem Exception : [{type}] have exist!");
        Debuger.Log($"StartSystem : [{type}] !");
        var system = (ISystem)Activator.CreateInstance(type)!;
        Systems.Add(system);
        system.start();
        return system;
    }

    public static void StopSystem<T>() where T : class, ISystem =>
        Stop(FindSystem<T>() ?? throw new ArgumentException($"StopSystem Exception : [{typeof(T)}] 未创建！"));

    public static void StopSystem(Type type) =>
        Stop(FindSystem(type) ?? throw new ArgumentException($"StartSystem Exception : [{type}] not exist!"));

    /// <summary>Stops a system if it runs. A state may be left before its system has started.</summary>
    public static void StopIfRunning(Type type)
    {
        if (FindSystem(type) is { } system) Stop(system);
    }

    public static T? FindSystem<T>() where T : class, ISystem => (T?)FindSystem(typeof(T));

    public static ISystem? FindSystem(Type type)
    {
        foreach (var system in Systems)
            if (system.GetType() == type) return system;
        return null;
    }

    /// <summary>Updates all systems, once a frame. One that fails is reported and keeps no other from its work.</summary>
    public static void CustomUpdate()
    {
        var systems = Systems;
        for (int i = 0; i < systems.Count; i++) Application.Current.Scene.Try(systems[i], static system => system.update());
    }

    /// <summary>The program ends: the last one started stops first.</summary>
    public static void StopAll()
    {
        while (Systems is [.., var last]) Stop(last);
    }

    /// <summary>A failure is logged and not thrown, so that the caller can still leave its state.</summary>
    static void Stop(ISystem system)
    {
        Debuger.Log($"StopSystem : [{system.GetType()}] !");
        Systems.Remove(system);
        Application.Current.Scene.Try(system, static system => system.stop());
    }
}
