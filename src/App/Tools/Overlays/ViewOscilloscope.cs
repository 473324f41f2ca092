/*
 * Takes events from the bus, checks the shape of their arguments, and hands each value to the
 * Oscilloscope kept under its name, making that one from the sample line when the name is new.
 */
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Tools;

/// <summary>Draws a scrolling line for each name that <see cref="InnerToolsEventID.ITEventID_Oscillosco"/> brings.</summary>
public sealed class ViewOscilloscope : SceneSingleton<ViewOscilloscope>
{
    const int UsualCapacity = 512;

    [At("Container/DrawLine")] readonly Node mSample = null!;
    readonly Dictionary<string, Oscilloscope> m_Oscilloscopes = [];

    protected override void OnCreate() => this.Bus(InnerToolsEventID.ITEventID_Oscillosco, OnShowOscilloscope);

    void OnShowOscilloscope(object?[] args)
    {
        // The types must match exactly: an int as the value drops the event. Colour is read only
        // from the fourth place, so a caller who wants one must fill the third too.
        if (args is [string name, float value, .. { Length: <= 2 } more])
            ShowOscilloscope(name, value, more is [int capacity, ..] ? capacity : UsualCapacity, more is [_, Color color] ? color : null);
    }

    /// <summary>Colour and capacity count only the first time that a name comes.</summary>
    void ShowOscilloscope(string name, float value, int capacity, Color? color)
    {
        if (!m_Oscilloscopes.TryGetValue(name, out var scope))
        {
            var line = mSample.Clone().Get<Polyline>()!;
            line.Node.Name = name;
            line.Node.Active = true;
            line.Color = color ?? line.Color;
            // The width is divided by the capacity at every push, so it must be at least 1.
            scope = m_Oscilloscopes[name] = new(line, Math.Max(1, capacity));
        }
        scope.PushValue(value);
    }
}
