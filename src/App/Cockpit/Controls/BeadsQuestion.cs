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
            Prompts.Ask("popup_guntype_watergun_warring_desc", "popup_guntype_watergun_warring_title", accepted,
                yes: "popup_guntype_watergun_warring_ok_btn", no: "popup_guntype_watergun_warring_cancel_btn", cancel: refused);
            return;
        }
        Prompts.Tell("popup_guntype_noconect_desc", "popup_guntype_noconect_title");
        refused();
    }
}
