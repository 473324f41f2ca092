/*
 * Shows a Team match's settings and sends the player's changes over the bus. The OnChange methods
 * send out the wished value and leave the fields alone. OnUpdateLobbyJudgeInfo takes the values as
 * they now hold, writes them into the controls and unlocks these for the host only. mStronghold
 * links the two ways: it is filled from that event and is the base for the next change.
 */
using Engine;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleTeamEventID;

namespace Wheelhouse.Battle;

/// <summary>The room of a Team match, whose host sets gun, time, health, revival and strongholds.</summary>
public sealed class ViewBattleRoomTeam : ViewBattleRoom
{
    [At("RoomSettingPanel/GameTime")] readonly RoomStepper mTime = null!;
    [At("RoomSettingPanel/MaxHP")] readonly RoomStepper mHealth = null!;
    [At("RoomSettingPanel/GunType")] readonly GunChoice mGun = null!;
    [At("RoomSettingPanel/Stronghold")] readonly Node mStrongholds = null!;
    [At("RoomSettingPanel/ReviveEnable/Switch")] readonly Toggle mRevive = null!;
    [At("RoomSettingPanel/ReviveEnable/name")] readonly Text mReviveText = null!;
    [At("TopBar/Buttons/AdvancedButton")] readonly Node mAdvanced = null!;

    /// <summary>The strongholds as the host's seat told them last: A 1, B 2, C 4, D 8.</summary>
    int mStronghold;

    protected override bool MayCallOff => false;
    protected override bool VibratesWhenReady => false;

    /// <summary>
    /// A toggle's place among the children decides its bit: the first gets 1, the fourth 8. The
    /// order in the scene must therefore match the bits that the A to D handlers pass.
    /// </summary>
    IEnumerable<(int Bit, Toggle Toggle)> StrongholdToggles => mStrongholds.GetAll<Toggle>().Select(static (toggle, i) => (1 << i, toggle));

    protected override void OnCreate()
    {
        base.OnCreate();
        this.Bus(EventID_UpdateLobbyJudgeInfo, OnUpdateLobbyJudgeInfo);
    }

    protected override void OnPreviewMoves(bool expand) => Debuger.Log($"OnFPVExpandU{expand}");

    void OnOpenAdvanced() => OpenPanel("AdvancedPanel");

    void OnChangeGunType() => EventMachine.SendEvent(EventID_UI2ChangeGunTyp, mGun.Value);

    void OnChangeGameTime()
    {
        EventMachine.SendEvent(EventID_UI2ChangeGameTime, mTime.Value);
        Debuger.Log($"Team----->OnChangeGameTime:{mTime.Value}");
    }

    void OnChangeGameMaxHp()
    {
        EventMachine.SendEvent(EventID_UI2ChangeMaxHp, mHealth.Value);
        Debuger.Log($"Team----->OnChangeGameMaxHp:{mHealth.Value}");
    }

    void OnChangeReviverEnable(bool on) => EventMachine.SendEvent(EventID_UI2ChangeReviveEnable, on ? 1 : 0);

    void OnChangeStrongholdAEnable(bool on) => ChangeStronghold(1, on);
    void OnChangeStrongholdBEnable(bool on) => ChangeStronghold(2, on);
    void OnChangeStrongholdCEnable(bool on) => ChangeStronghold(4, on);
    void OnChangeStrongholdDEnable(bool on) => ChangeStronghold(8, on);

    /// <summary>
    /// Sends a whole new mask, built from the last one told. With 5 (A and C) told, switching B on
    /// sends 7 and switching A off sends 4.
    /// </summary>
    void ChangeStronghold(int bit, bool on) =>
        EventMachine.SendEvent(EventID_UI2ChangeStronghold, on ? mStronghold | bit : mStronghold & ~bit);

    void OnUpdateLobbyJudgeInfo(object?[] args)
    {
        // Takes exactly these six values in these types; with anything else the screen stays as it
        // was.
        if (args is not [bool isHost, int gunType, int minutes, int healthLevel, int revival, int mask]) return;
        Debuger.LogWarning($"OnUpdateLobbyJdgeInfo:{isHost}");
        mStronghold = mask;
        mAdvanced.Active = isHost;
        mGun.Show(gunType, isHost);
        mTime.Show(minutes, isHost);
        mHealth.Show(healthLevel, isHost);
        mReviveText.Key = revival == 1 ? "battle_room_conquest_revivepoint_yes" : "battle_room_conquest_revivepoint_no";
        Show(mRevive, revival == 1);
        // A mask of 5 shows the toggles of bits 1 and 4 on, and those of 2 and 8 off.
        foreach (var (bit, toggle) in StrongholdToggles) Show(toggle, (mask & bit) != 0);

        void Show(Toggle toggle, bool on)
        {
            // Showing a told value must not count as a click, or it would go out again as a
            // change.
            toggle.SetSilently(on);
            toggle.Interactable = isHost;
        }
    }
}
