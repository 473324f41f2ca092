/*
 * Lets the host edit a working copy of the battle parameters, held in currParamEntity. OnEnable
 * loads the configuration, then builds the copy and fills the controls from it. The OnSet methods
 * change only that copy, so closing with cancel drops the edits, while OK saves them and sends
 * them on.
 */
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Battle;

/// <summary>The panel on which a host edits its battle parameters. Each control is named after its parameter.</summary>
public sealed class ViewBattleParamSetting : Component
{
    [At("Background/OK")] readonly Button ok = null!;
    BattleParamEntity currParamEntity = null!;

    protected override void OnEnable()
    {
        ConfigurationManager.LoadBattleParamConfigurationFromXml();
        // Has to follow the load, as it creates the entity whose values the controls show.
        InitBattleParamView();
        Scene.Focus.Set(ok);
    }

    void InitBattleParamView()
    {
        currParamEntity = new();
        // Show moves the slider silently, so filling the panel doesn't run the change handlers.
        foreach (var slider in Node.GetAll<RuleSlider>()) slider.Show(currParamEntity.Get(slider.Node.Name));
        // A toggle's name may hold "Toggle" besides the parameter's: "VertigoEnableToggle" reads
        // VertigoEnable. Only the value 1 counts as on, matching the 1 and 0 that the handlers
        // store.
        foreach (var toggle in Node.GetAll<Toggle>())
            toggle.SetSilently(currParamEntity.Get(toggle.Node.Name.Replace("Toggle", "")) == 1);
    }

    void OnSetRadomSkillCd(float seconds) => currParamEntity.RadomSkillCd = seconds;
    void OnSetVertigoTime(float seconds) => currParamEntity.VertigoTime = seconds;
    void OnSetBlindnessTime(float seconds) => currParamEntity.BlindnessTime = seconds;
    void OnSetSpeedUpTime(float seconds) => currParamEntity.SpeedUpTime = seconds;
    void OnSetInvincibleTime(float seconds) => currParamEntity.InvincibleTime = seconds;
    void OnSetDeadToInjured(float seconds) => currParamEntity.DeadToInjured = seconds;
    void OnSetReviveGodTime(float seconds) => currParamEntity.ReviveGodTime = seconds;

    void OnSetGunSpeed(float value) => currParamEntity.GunSpeed = (int)value;
    void OnSetChaosModeSpeed(float value) => currParamEntity.ChaosModeSpeed = (int)value;
    void OnSetKillScore(float value) => currParamEntity.KillScore = (int)value;
    void OnSetHitScore(float value) => currParamEntity.HitScore = (int)value;
    void OnSetDeadScore(float value) => currParamEntity.DeadScore = (int)value;
    void OnSetOverheatIncrease(float value) => currParamEntity.OverheatIncrease = (int)value;
    void OnSetOverheatCool1(float value) => currParamEntity.OverheatCool1 = (int)value;
    void OnSetOverheatCool2(float value) => currParamEntity.OverheatCool2 = (int)value;

    void OnSetVertigoEnable(bool on) => currParamEntity.VertigoEnable = on ? 1 : 0;
    void OnSetBlindnessEnable(bool on) => currParamEntity.BlindnessEnable = on ? 1 : 0;
    void OnSetSpeedUpEnable(bool on) => currParamEntity.SpeedUpEnable = on ? 1 : 0;
    void OnSetInvincibleEnable(bool on) => currParamEntity.InvincibleEnable = on ? 1 : 0;

    void OnOkButtonClick()
    {
        currParamEntity.SaveToCacheAndFile();
        OnCancelButtonClick();
        // The data comes from the entity, which this object still holds after its node was told to
        // be destroyed.
        EventMachine.SendEvent(BattleParamEventID.UI2SyncBattleParamData, currParamEntity.GetSeriData());
    }

    void OnCancelButtonClick() => Node.Destroy();

    /// <summary>
    /// Resets the configuration at once, without waiting for OK, and then replaces the working
    /// copy, so edits not yet saved are lost.
    /// </summary>
    void OnReSetButtonClick()
    {
        ConfigurationManager.ResetBattleParamConfiguration();
        InitBattleParamView();
    }
}
