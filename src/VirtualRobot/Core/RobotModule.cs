using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;

namespace Wheelhouse.Virtual;

/// <summary>
/// One ability of the virtual robot, with its keys, commands and reports. The robot makes one of each class that derives from this.
/// Everything runs on the main thread, and modules are called in no order that they may rely on.
/// </summary>
public abstract class RobotModule
{
    internal RobotCore Core { get; set; } = null!;

    /// <summary>The keys' values; what is set there is reported.</summary>
    private protected KeyStore Keys => Core.Keys;
    private protected RobotMemory Memory => Core.Memory;
    private protected RobotWorld World => Core.World;

    /// <summary>Takes events to the application that are about no key.</summary>
    private protected EventQueue Events => Core.Events;

    /// <summary>The robot's own scene, with its time, tasks and physics.</summary>
    private protected Scene Scene => World.Scene;

    /// <summary>The application's scene: its input, its graphics, and work beside the main thread.</summary>
    private protected Scene AppScene => Core.AppScene;

    /// <summary>The robot in the arena. Asking builds both, so what runs in every frame looks at <c>World.IsBuilt</c> first.</summary>
    private protected SimulatedRobot Body => World.Body;

    private protected bool IsLinked => Keys.IsConnected;

    private protected T Get<T>() where T : RobotModule => Core.Get<T>();

    /// <summary>Declares the module's keys and commands. The other modules exist, but may not have declared theirs.</summary>
    internal virtual void OnCreate() { }

    /// <summary>All modules have declared their keys, and remembered values are back.</summary>
    internal virtual void OnStart() { }

    internal virtual void OnBodyCreated() { }

    /// <summary>Called in each frame, linked or not, before the body moves: the time to steer.</summary>
    internal virtual void OnUpdate() { }

    /// <summary>Called in each frame after the body has moved: the time to measure and report.</summary>
    internal virtual void OnLateUpdate() { }

    /// <summary>The link came up or went down. Nothing is reported meanwhile; a new link then reports all kept values.</summary>
    internal virtual void OnLink(bool up) { }

    /// <summary>Called when the program ends.</summary>
    internal virtual void OnStop() { }

    /// <summary>Acts on a write or an action, after a written value has been stored. Several modules may act on one key.</summary>
    private protected void On(ZylKeys key, CommandHandler handler) => Core.Commands.Add(key, handler);
    private protected void On(ZylKeys key, Action handler) => On(key, _ => handler());
    private protected void On<T>(ZylKeys key, Action<T> handler) where T : ZylParamValue, new() =>
        On(key, payload => handler(payload.Read<T>()));

    /// <summary>Accepts these keys and stores what is written, because that is all there is to them.</summary>
    private protected void Keep(params ZylKeys[] keys) => Array.ForEach(keys, key => On(key, static _ => { }));

    /// <summary>Accepts these keys, stores what is written, and notes it in the debug log unless it is streamed. Not for secrets.</summary>
    private protected void KeepAndTell(params ZylKeys[] keys) => Array.ForEach(keys, key => On(key, payload =>
    {
        if (payload.Number is null) Get<DebugLogModule>().Write($"Kept {key} {payload.Text}");
    }));

    /// <summary>Answers with an error while the condition holds; then nothing is stored, and no module acts.</summary>
    private protected void RefuseIf(ZylKeys key, Func<bool> condition) => Core.Commands.AddRefusal(key, _ => condition());
    private protected void RefuseIf<T>(ZylKeys key, Func<T, bool> condition) where T : ZylParamValue, new() =>
        Core.Commands.AddRefusal(key, payload => condition(payload.Read<T>()));

    /// <summary>Receives all events of a type that is about no key, linked or not.</summary>
    private protected void OnEvent(ZylBridgeEventType type, BridgeEventHandler handler) =>
        Core.EventHandlers[type] = Core.EventHandlers.GetValueOrDefault(type) + handler;
}
