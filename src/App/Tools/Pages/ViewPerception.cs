/*
 * Presets the switch from the robot's marker setting, and on a change sends the new setting and
 * shows or hides the ViewDrawMark overlay to match.
 */
using Engine;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Tools;

/// <summary>Switches the perception's marker detection, and with it the outline in the live picture.</summary>
public sealed class ViewPerception : UITool
{
    public override string GetName() => "感知";

    protected override void OnStart() => GetCurrentMarkState();

    /// <summary>
    /// Set silently, so that loading the state doesn't run OnSwitchChange and send it back.
    /// </summary>
    void GetCurrentMarkState() => Read(ZylPerceptionMarkerEnable, state => In<Toggle>("MarkerSwitchNode").SetSilently(state.IntValue == 1));

    void OnSwitchChange(bool isOn)
    {
        Set(ZylPerceptionMarkerEnable, isOn ? 1 : 0);
        OnSwitchMark(isOn ? 1 : 0);
    }

    static void OnSwitchMark(int value)
    {
        Debuger.Log($"OnSwitchMark value: {value}");
        ToolOverlays.SwitchInPicture<ViewDrawMark>(value == 1);
    }
}
