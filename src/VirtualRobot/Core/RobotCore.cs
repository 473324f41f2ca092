using Engine;
using Wheelhouse.Bridge;
using static Wheelhouse.Bridge.ZylBridgeEventType;

namespace Wheelhouse.Virtual;

/// <summary>Holds the robot's modules and what they share, hands them the application's commands, and steps them in each frame.</summary>
sealed class RobotCore
{
    /// <summary>Every module class of this project, so that a new one needs no entry anywhere.</summary>
    readonly RobotModule[] modules =
    [
        .. typeof(RobotModule).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(RobotModule)) && !type.IsAbstract)
            .OrderBy(type => type.Name, StringComparer.Ordinal).Select(type => (RobotModule)Activator.CreateInstance(type)!),
    ];

    public RobotCore(Scene application, EventQueue events)
    {
        (AppScene, Events) = (application, events);
        Memory = new(Application.Current.Folder);
        Keys = new(events, Memory);
        Commands = new(Keys);
        World = new(new(application.Platform with { Window = null }));
        World.Built += () => Array.ForEach(modules, module => module.OnBodyCreated());
        foreach (var module in modules) module.Core = this;
        foreach (var module in modules) module.OnCreate();
        foreach (var module in modules) module.OnStart();
    }

    public Scene AppScene { get; }
    public EventQueue Events { get; }
    public RobotMemory Memory { get; }
    public KeyStore Keys { get; }
    public CommandTable Commands { get; }
    public RobotWorld World { get; }

    /// <summary>Who receives the events that are about no key, such as video and album.</summary>
    public Dictionary<ZylBridgeEventType, BridgeEventHandler> EventHandlers { get; } = [];

    public T Get<T>() where T : RobotModule
    {
        foreach (var module in modules)
            if (module is T wanted) return wanted;
        throw new InvalidOperationException($"The robot has no {typeof(T).Name}");
    }

    public void Receive(ZylBridgeEvent e, Payload payload, ulong tag)
    {
        switch (e.Type)
        {
            case GetValue: Keys.SendAnswer(e, tag); break;
            case SetValue or PerformAction: Commands.Execute(e, payload, tag); break;
            case StartListening or StopListening: Keys.Listen(e); break;
            default: EventHandlers.GetValueOrDefault(e.Type)?.Invoke(e, payload); break;
        }
    }

    /// <summary>The modules set their values while nothing is reported, so the application hears them in the order of a new link.</summary>
    public void SetLink(bool up)
    {
        if (!up) Keys.Disconnect();
        foreach (var module in modules) module.OnLink(up);
        World.OnLink(up);
        if (up) Keys.Connect(LinkModule.FirstReports);
    }

    public void Step()
    {
        foreach (var module in modules) module.OnUpdate();
        Get<SteeringModule>().Apply();
        World.Scene.Step();
        foreach (var module in modules) module.OnLateUpdate();
        if (World.Scene.Frame % 30 == 0) Memory.Save();
    }

    public void Stop()
    {
        foreach (var module in modules) module.OnStop();
        Memory.Save();
    }
}
