using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Battle;

/// <summary>The panel on which a host edits its battle parameters. Each control is named after its parameter.</summary>
public sealed class ViewBattleParamSetting : Component
{
    [At("Background/OK")] readonly Button ok = null!;
    BattleParamEntity currParamEntity = null!;

    protected override void OnCreate()
    {
        foreach (var slider in Node.GetAll<RuleSlider>()) slider.Changed += value => currParamEntity.Set(slider.Node.Name, value);
        foreach (var toggle in Node.GetAll<Toggle>()) toggle.Changed += on => currParamEntity.Set(toggle.Node.Name, on ? 1 : 0);
    }

    protected override void OnEnable()
    {
        ConfigurationManager.LoadBattleParamConfigurationFromXml();
        InitBattleParamView();
        Scene.Focus.Set(ok);
    }

    void InitBattleParamView()
    {
        currParamEntity = new();
        foreach (var slider in Node.GetAll<RuleSlider>()) slider.Show(currParamEntity.Get(slider.Node.Name));
        foreach (var toggle in Node.GetAll<Toggle>()) toggle.SetSilently(currParamEntity.Get(toggle.Node.Name) == 1);
    }

    void OnOkButtonClick()
    {
        currParamEntity.SaveToCacheAndFile();
        OnCancelButtonClick();
        EventMachine.SendEvent(BattleParamEventID.UI2SyncBattleParamData, currParamEntity.GetSeriData());
    }

    void OnCancelButtonClick() => Node.Destroy();

    void OnReSetButtonClick()
    {
        ConfigurationManager.ResetBattleParamConfiguration();
        InitBattleParamView();
    }
}
