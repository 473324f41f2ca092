using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;

namespace Wheelhouse.Cockpit;

/// <summary>Comes before any change to water beads: the robot needs their blaster, and the user a warning.</summary>
public static class BeadsQuestion
{
    public static void Ask(Action accepted, Action refused)
    {
        if (ControllerFactory.Current.GetWorkingDeviceIDList().Contains(ZylRobotDeviceType.WaterGun))
        {
            InfoShow.ShowSelectPrompt(Warning("desc"), accepted, refused, Warning("title"), Warning("cancel_btn"), Warning("ok_btn"));
            return;
        }
        InfoShow.ShowPrompt(Missing("desc"), title: Missing("title"));
        refused();
    }

    static string Warning(string part) => Languages.GetTextByKey($"popup_guntype_watergun_warring_{part}");

    static string Missing(string part) => Languages.GetTextByKey($"popup_guntype_noconect_{part}");
}
