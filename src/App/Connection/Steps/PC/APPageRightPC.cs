/*
 * Joins the robot's hotspot from a row of the network list. A toggled name goes to HotspotJoin,
 * which reports to OnAnswer; a failure is handed back to it, while a success marks the row and
 * lets the dialog close the whole page by a bus event that StepLayout hears.
 */
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Connection;

/// <summary>The steps to the robot's hotspot, which is chosen from a list.</summary>
public sealed class APPageRightPC() : BasePageRightPC(StringComparer.CurrentCultureIgnoreCase)
{
    [At("APPage1")] readonly Node APPage1 = null!;
    [At("APPage2")] readonly Node APPage2 = null!;
    HotspotJoin hotspot = null!;

    protected override Node FirstPage => APPage1;
    protected override Node ListPage => APPage2;

    /// <summary>
    /// Built here because it takes the list and the dialog, which are looked up through nodes.
    /// </summary>
    protected override void OnCreate() => hotspot = new(Networks, ConnectPop, JoinTexts.Plain, OnAnswer);

    void OnToggleValueChange(string name) => hotspot.Choose(name);

    void OnAnswer(string name, bool joined)
    {
        if (!joined)
        {
            hotspot.Fail(name);
        }
        else
        {
            Networks.MarkConnected(name);
            ConnectPop.Succeed(static () => EventMachine.SendEvent(QXConnectionEvent.CloseQXConnectionUI));
        }
    }
}
