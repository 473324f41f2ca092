/*
 * Displays what the robot's referee system reports and sends it skills, identities, colours,
 * revival and kill orders. Listeners set in OnStart keep health, shots and attacks current, while
 * two reads preset the sliders for team, role and colour. Hits are also counted per armour plate
 * in ZylPlayerPrefs, so the counts outlast the page; counting, clearing and display all go through
 * that store with keys from Counter.
 */
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Tools;

/// <summary>The robot's own referee: health, hits and skills as it reports them, and the orders that a battle would give it.</summary>
public sealed class ViewJudge : UITool
{
    /// <summary>
    /// Plates are numbered from 1 to 6, both in the stored keys and in the names of the rows.
    /// </summary>
    const int Plates = 6;

    public override string GetName() => "裁判系统";

    protected override void OnStart()
    {
        // Shows the stored counts at once, before any new hit arrives.
        OnGetArmorAttackedNum();
        // The cast cuts the fraction off and doesn't round: 99.7 shows as 99.
        Listen(ZylVyrmekSystemCurrentHP, health => Show("currentHP", $"当前血量: {(int)health.FloatValue}"));
        Listen(ZylVyrmekSystemTotalHP, health => Show("totalHP", $"总血量: {(int)health.FloatValue}"));
        this.Listen<ZylArmorUnderAttackParamValue>(ZylArmorUnderAttack, OnHit);
        this.Listen(ZylVyrmekSystemUnderAbilitiesAttack, (ZylAbilitiesAttackParamValue attack) => ShowAll(
            ("ReveiveRobotIDNode", attack.playerID), ("ReveiveSkillIDNode", attack.skillID), ("ReveiveDeviceIDNode", attack.deviceID)));
        Listen(ZylVyrmekWaterGunShootSpeed, speed => Show("ShootSpeedNode", $"{speed}m/s"));
        Listen(ZylVyrmekWaterGunShootFrequency, frequency => Show("ShootFrequencyNode", $"{frequency.IntValue}Hz"));
        // These values load the same sliders that OnSendTeamIDAndRoleIDClicked and
        // OnSendColorClicked read, so a slider left alone sends back what the robot had.
        Read(ZylVyrmekSystemGameRoleConfig,
            (ZylGameRoleConfigParamValue role) => Slide(("SendTeamIDNode", role.numberOfTeams), ("SendRoleIDNode", role.playerID)));
        Read(ZylVyrmekSystemGameColorConfig,
            (ZylGameColorConfigParamValue color) =>
                Slide(("SendColorRNode", color.R), ("SendColorGNode", color.G), ("SendColorBNode", color.B)));
    }

    void OnHit(ZylArmorUnderAttackParamValue hit)
    {
        // A hit that is neither a bullet nor a collision counts as a knock by hand.
        ShowAll(("HitTypeNode", hit.attackType switch
        {
            ZylArmorUnderAttackType.Bullet => "水弹",
            ZylArmorUnderAttackType.Collision => "碰撞",
            _ => "手敲",
        }), ("HitedArmorNode", $"ID = {hit.index}"), ("MICPowerNode", hit.micValue), ("ACCNode", hit.accValue));
        ShowAll(("TeamID", hit.teamID), ("RoleID", hit.playerID), ("Damage", hit.damage));
        // A hit with an index outside 1 to 6 is still shown above, but not counted, as it has no
        // row. With index 3 and a stored 4, "armor_3" becomes 5.
        if (hit.index is >= 1 and <= Plates) ZylPlayerPrefs.SetInt(Counter(hit.index), ZylPlayerPrefs.GetInt(Counter(hit.index)) + 1);
        // The redraw comes later from a shared clock that doesn't end with the page, hence the
        // check for Destroyed. The count is already stored by then, so closing the page loses
        // nothing.
        ClockMachine.It.CreateClock(0.5f, () =>
        {
            if (!Destroyed) OnGetArmorAttackedNum();
        });
    }

    void OnSendSkillButtonClicked() => Perform(ZylVyrmekSystemAbilitiesAttack, new ZylAbilitiesAttackParamValue
    {
        playerID = Whole("RobotIDNode"),
        skillID = Whole("SkillIDNode"),
        deviceID = (ZylAbilitiesSendDevice)Whole("DeviceIDNode"),
    }, Logs("QX: ZylVyrmekSystemAbilitiesAttack Succeeded!", "QX: ZylVyrmekSystemAbilitiesAttack Failed! "));

    void OnHPResetButtonClicked() => Perform(ZylVyrmekSystemRevive);
    /// <summary>The robot alone sets its health.</summary>
    public void OnSyncHPValueChanged(float health) { }

    void OnKillButtonClicked() => Perform(ZylVyrmekSystemKill);

    void OnSendTeamIDAndRoleIDClicked() => Set(ZylVyrmekSystemGameRoleConfig,
        new ZylGameRoleConfigParamValue { numberOfTeams = Whole("SendTeamIDNode"), playerID = Whole("SendRoleIDNode") });

    void OnSendColorClicked() => Set(ZylVyrmekSystemGameColorConfig,
        new ZylGameColorConfigParamValue { R = Whole("SendColorRNode"), G = Whole("SendColorGNode"), B = Whole("SendColorBNode") });

    void ClearArmorAttackCnt()
    {
        for (int plate = 1; plate <= Plates; plate++) ZylPlayerPrefs.SetInt(Counter(plate), 0);
        // The rows are drawn from the store, so the zeros must be written first.
        OnGetArmorAttackedNum();
    }

    void OnGetArmorAttackedNum()
    {
        for (int plate = 1; plate <= Plates; plate++) Show($"armorAttackedNode_{plate}", ZylPlayerPrefs.GetInt(Counter(plate)));
    }

    /// <summary>
    /// The one place that forms the key. A change here leaves the counts stored under the old keys
    /// behind.
    /// </summary>
    static string Counter(int plate) => $"armor_{plate}";

    void ShowAll(params (string Row, object Value)[] values) => Array.ForEach(values, one => Show(one.Row, one.Value));

    /// <summary>
    /// Moves sliders silently, so that loading the robot's values isn't taken for the user's input.
    /// </summary>
    void Slide(params (string Row, int Value)[] values) => Array.ForEach(values, one => In<Slider>(one.Row).SetSilently(one.Value));
}
