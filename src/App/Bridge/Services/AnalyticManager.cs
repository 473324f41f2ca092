/*
 * Passes two kinds of bus event on to ZurAzerarudu, which writes the usage lines: one is counted
 * at once, the other is timed from its begin to its end.
 */
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Bridge;

/// <summary>Counts the events that bring all there is to say about them.</summary>
sealed class AnalyticManager : Component
{
    protected override void OnCreate()
    {
        this.Bus(CommonEventID.Event_AnalyticEventWithDict, OnAnalyticEventWithDict);
        this.Bus(CommonEventID.Event_AnalyticEventBeginOrEnd, OnAnalyticEventBeginOrEnd);
    }

    void OnAnalyticEventWithDict(string name, IReadOnlyDictionary<string, string>? attributes) =>
        ZurAzerarudu.Instance.Event(name, attributes);

    /// <summary>
    /// Attributes that come with a begin are dropped; those of the end go into the line.
    /// </summary>
    void OnAnalyticEventBeginOrEnd(bool begins, string name, IReadOnlyDictionary<string, string>? attributes)
    {
        if (begins) ZurAzerarudu.Instance.EventBegin(name);
        else ZurAzerarudu.Instance.EventEnd(name, attributes);
    }
}
