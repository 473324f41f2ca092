using Engine;
using Wheelhouse.Frame;
using static Wheelhouse.Battle.BattleTeamEventID;

namespace Wheelhouse.Battle;

/// <summary>The room of a Team match, whose host sets gun, time, health, revival and strongholds.</summary>
public sealed class ViewBattleRoomTeam : ViewBattleRoom
{
    [At("RoomSettingPanel/GameTime")] readonly RoomStepper time = null!;
    [At("RoomSettingPanel/MaxHP")] readonly RoomStepper health = null!;
    [At("RoomSettingPanel/GunType")] readonly GunChoice gun = null!;
    [At("RoomSettingPanel/Stronghold")] readonly Node strongholds = null!;
    [At("RoomSettingPanel/ReviveEnable/Switch")] readonly Toggle revive = null!;
    [At("RoomSettingPanel/ReviveEnable/name")] readonly Text reviveText = null!;
    [At("TopBar/Buttons/AdvancedButton")] readonly Node advanced = null!;

    /// <summary>The strongholds as the host's seat told them last: A 1, B 2, C 4, D 8.</summary>
    int mStronghold;

    protected override bool MayCallOff => false;
    protected override bool VibratesWhenReady => false;

    IEnumerable<(int Bit, Toggle Toggle)> StrongholdToggles => strongholds.GetAll<Toggle>().Select(static (toggle, i) => (1 << i, toggle));

    protected override void OnCreate()
    {
        base.OnCreate();
        this.Bus(EventID_UpdateLobbyJudgeInfo, OnUpdateLobbyJudgeInfo);
    }

    protected override void OnPreviewMoves(bool expand) => Debuger.Log($"OnFPVExpandU{expand}");

    void OnOpenAdvanced() => OpenPanel("AdvancedPanel");

    void OnChangeGunType() => EventMachine.SendEvent(EventID_UI2ChangeGunTyp, gun.Value);

    void OnChangeGameTime()
    {
        EventMachine.SendEvent(EventID_UI2ChangeGameTime, time.Value);
        Debuger.Log($"Team----->OnChangeGameTime:{time.Value}");
    }

    void OnChangeGameMaxHp()
    {
        EventMachine.SendEvent(EventID_UI2ChangeMaxHp, health.Value);
        Debuger.Log($"Team----->OnChangeGameMaxHp:{health.Value}");
    }

    void OnChangeReviverEnable(bool on) => EventMachine.SendEvent(EventID_UI2ChangeReviveEnable, on ? 1 : 0);

    void OnChangeStrongholdAEnable(bool on) => ChangeStronghold(1, on);
    void OnChangeStrongholdBEnable(bool on) => ChangeStronghold(2, on);
    void OnChangeStrongholdCEnable(bool on) => ChangeStronghold(4, on);
    void OnChangeStrongholdDEnable(bool on) => ChangeStronghold(8, on);

    void ChangeStronghold(int bit, bool on) =>
        EventMachine.SendEvent(EventID_UI2ChangeStronghold, on ? mStronghold | bit : mStronghold & ~bit);

    void OnUpdateLobbyJudgeInfo(object?[] args)
    {
        if (args is not [bool isHost, int gunType, int minutes, int healthLevel, int revival, int mask]) return;
        Debuger.LogWarning($"OnUpdateLobbyJdgeInfo:{isHost}");
        mStronghold = mask;
        advanced.Active = isHost;
        gun.Show(gunType, isHost);
        time.Show(minutes, isHost);
        health.Show(healthLevel, isHost);
        reviveText.Key = revival == 1 ? "battle_room_conquest_revivepoint_yes" : "battle_room_conquest_revivepoint_no";
        Show(revive, revival == 1);
        foreach (var (bit, toggle) in StrongholdToggles) Show(toggle, (mask & bit) != 0);

        void Show(Toggle toggle, bool on)
        {
            toggle.SetSilently(on);
            toggle.Interactable = isHost;
        }
    }
}
