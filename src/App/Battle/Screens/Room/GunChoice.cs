using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Cockpit;
using Wheelhouse.Control;
using Wheelhouse.Frame;

namespace Wheelhouse.Battle;

/// <summary>Which gun a room plays with.</summary>
public sealed class GunChoice : Component
{
    const int Beads = (int)ZylGunType.WaterGun, Infrared = (int)ZylGunType.Infrared;
    const int InfraredTab = 0, BeadsTab = 1;

    [At(".")] readonly States looks = null!;
    [At("TapToggle")] readonly TapToggle tabs = null!;
    [At("Text")] readonly Text text = null!;

    /// <summary>The host chose another gun.</summary>
    public event Action? Changed;

    /// <summary>The number of the chosen gun in the rule "Gun": 0 is beads, 1 infrared.</summary>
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
        else BeadsQuestion.Ask(() => Choose(Beads), ShowValue);
    }

    void Choose(int gun)
    {
        if (Destroyed) return;   // the room has ended behind the prompt
        Value = gun;
        GameRules.Match.Gun.Value = (ZylGunType)gun;
        Changed?.Invoke();
    }
}
