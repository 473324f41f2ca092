using Wheelhouse.Bridge;

namespace Wheelhouse.Virtual;

/// <summary>The list of the robot's faults and notices, each for as long as it holds. A healthy robot's is empty.</summary>
public sealed class FaultsModule : RobotModule
{
    const int TippedOver = 0x03008001;
    const float LingerSeconds = 3;

    /// <summary>The engine time until which each code is reported.</summary>
    readonly Dictionary<int, double> ends = [];

    /// <summary>Suppresses the fault for lying on its side, for when that is intended.</summary>
    internal Interlock TipWarning { get; } = new();

    /// <summary>Lists a code from now on for some seconds.</summary>
    internal void Report(int code, float seconds = LingerSeconds)
    {
        bool isNew = !ends.ContainsKey(code);
        ends[code] = Scene.Time + seconds;
        if (isNew) Send();
    }

    /// <summary>Lists a code no longer.</summary>
    internal void Clear(int code)
    {
        ends.Remove(code);
        Send();
    }

    internal override void OnLateUpdate()
    {
        if (World.IsBuilt && Body.Node.Up.Y < 0.5f && !TipWarning.IsBlocked) Report(TippedOver);
        foreach (var (code, end) in ends)
            if (end <= Scene.Time && ends.Remove(code)) Send();
    }

    void Send() => Keys.Set(ZylKeys.ZylVyrmekSystemExceptions, new ZylListParamValue { list = [.. ends.Keys] });
}
