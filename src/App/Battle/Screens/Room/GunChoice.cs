using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;

namespace Wheelhouse.Battle;

/// <summary>Which gun a room plays with. The host gets beads only with a bead blaster on its robot, and after a warning.</summary>
public sealed class GunChoice : Component
{
    const int Beads = 0, Infrared = 1;
    const int InfraredTab = 0, BeadsTab = 1;

    [At(".")] readonly States looks = null!;
    [At("TapToggle")] readonly TapToggle tabs = null!;
    [At("Text")] readonly Text text = null!;

    /// <summary>The host chose another gun.</summary>
    public event Action? Changed;

    /// <summary>As the rule "Gun" counts: 0 beads, 1 infrared.</summary>
    public int Value { get; private set; } = Infrared;

    public void Show(int gun, bool editable)
    {
        Value = gun;
        ShowValue();
        looks.Set("editable", editable);
    }

    void ShowValue()
    {
        tabs.SetType(Value == Beads ? BeadsTab : InfraredTab);
        text.Key = Value == Beads ? "battle_room_conquest_watergun" : "battle_room_conquest_infraredgun";
    }

    void OnGunFireType(int tab)
    {
        if (tab == InfraredTab) Choose(Infrared);
        else if (ControllerFactory.Current.GetWorkingDeviceIDList().Contains(ZylRobotDeviceType.WaterGun))
            InfoShow.ShowSelectPrompt(
                Warning("desc"), () => Choose(Beads), ShowValue, Warning("title"), Warning("cancel_btn"), Warning("ok_btn"));
        else InfoShow.ShowPrompt(
            Languages.GetTextByKey("popup_guntype_noconect_desc"), ShowValue, Languages.GetTextByKey("popup_guntype_noconect_title"));

        static string Warning(string part) => Languages.GetTextByKey($"popup_guntype_watergun_warring_{part}");
    }

    void Choose(int gun)
    {
        if (Destroyed) return;   // the room has ended behind the prompt
        MatchRules.Set("Gun", Value = gun);
        Changed?.Invoke();
    }
}
