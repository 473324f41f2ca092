using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Tools;

/// <summary>Draws a scrolling line for each name that <see cref="InnerToolsEventID.ITEventID_Oscillosco"/> brings.</summary>
public sealed class ViewOscilloscope : SceneSingleton<ViewOscilloscope>
{
    const int UsualCapacity = 512;

    [At("Container/DrawLine")] readonly Node sample = null!;
    readonly Dictionary<string, Oscilloscope> lines = [];

    protected override void OnCreate() => this.Bus(InnerToolsEventID.ITEventID_Oscillosco, OnShowOscilloscope);

    /// <summary>Colour and capacity count only the first time that a name comes.</summary>
    void OnShowOscilloscope(object?[] args)
    {
        if (args is not [string name, float value, .. { Length: <= 2 } more]) return;
        if (!lines.TryGetValue(name, out var scope))
        {
            var line = sample.Clone().Get<Polyline>()!;
            (line.Node.Name, line.Node.Active) = (name, true);
            if (more is [_, Color color]) line.Color = color;
            scope = lines[name] = new(line, more is [int capacity, ..] ? Math.Max(1, capacity) : UsualCapacity);
        }
        scope.PushValue(value);
    }
}
