using System.Globalization;
using System.Reflection;
using Wheelhouse.Frame;

namespace Wheelhouse.Battle;

/// <summary>
/// The parameters by which a host tunes its battles; a new one holds those of the rule configuration. Times are in seconds.
/// The properties are named and ordered as in the configuration and in the text that the host sends.
/// </summary>
public sealed class BattleParamEntity
{
    public const int ParamsNum = 19;

    /// <summary>No parameter is larger, so that sums and milliseconds fit an int.</summary>
    const float Largest = 1_000_000;

    static readonly PropertyInfo[] parameters = [.. typeof(BattleParamEntity).GetProperties().OrderBy(property => property.MetadataToken)];

    public float RadomSkillCd { get; set; }
    public float VertigoTime { get; set; }
    public float BlindnessTime { get; set; }
    public float SpeedUpTime { get; set; }
    public float InvincibleTime { get; set; }
    public float DeadToInjured { get; set; }
    public float ReviveGodTime { get; set; }
    public int GunSpeed { get; set; }
    public int ChaosModeSpeed { get; set; }
    public int KillScore { get; set; }
    public int HitScore { get; set; }
    public int DeadScore { get; set; }
    public int OverheatIncrease { get; set; }
    public int OverheatCool1 { get; set; }
    public int OverheatCool2 { get; set; }
    public int VertigoEnable { get; set; }
    public int BlindnessEnable { get; set; }
    public int SpeedUpEnable { get; set; }
    public int InvincibleEnable { get; set; }

    public BattleParamEntity()
    {
        foreach (var parameter in parameters) parameter.SetValue(this, DataStore<ConfigurationManager>.GetValue<object>(PathOf(parameter)));
    }

    /// <inheritdoc cref="ParseSeriData"/>
    public static BattleParamEntity GetEntityFromData(string text)
    {
        var entity = new BattleParamEntity();
        entity.ParseSeriData(text);
        return entity;
    }

    public float Get(string name) => Convert.ToSingle(Named(name).GetValue(this), CultureInfo.InvariantCulture);

    /// <summary>Writes into the rule configuration, not into its file.</summary>
    public void SaveToCache()
    {
        foreach (var parameter in parameters) DataStore<ConfigurationManager>.SetValue(parameter.GetValue(this)!, PathOf(parameter));
    }

    public void SaveToCacheAndFile()
    {
        SaveToCache();
        ConfigurationManager.SaveBattleParamSettingToXml();
    }

    public string GetSeriData() => string.Join(',',
        parameters.Select(parameter => BattleText.Of(Convert.ToSingle(parameter.GetValue(this), CultureInfo.InvariantCulture))));

    /// <summary>Takes the parameters from a text. One with too many values changes nothing.</summary>
    /// <exception cref="FormatException">A value is missing or is no usable number.</exception>
    public void ParseSeriData(string text)
    {
        string[] pieces = text.Split(',');
        if (pieces.Length > ParamsNum)
        {
            Debuger.LogError($"BattleParamEntity----->:ParseSeriData长度不对，长度为:{pieces.Length}");
            return;
        }
        for (int i = 0; i < ParamsNum; i++)
        {
            var type = parameters[i].PropertyType;
            var style = type == typeof(int) ? NumberStyles.Integer : NumberStyles.Float;
            if (!float.TryParse(pieces.ElementAtOrDefault(i), style, CultureInfo.InvariantCulture, out float value)
                || !(Math.Abs(value) <= Largest))
            {
                var error = new FormatException($"{parameters[i].Name} is missing or no usable number");
                Debuger.LogError($"BattleParamEntity----->ParseSeriData Exception:{error.Message}");
                throw error;
            }
            parameters[i].SetValue(this, Convert.ChangeType(value, type, CultureInfo.InvariantCulture));
        }
    }

    static PropertyInfo Named(string name) => parameters.First(parameter => parameter.Name == name);

    static string[] PathOf(PropertyInfo parameter) => ["BattleParamConfigurationData", "battleParam", parameter.Name];
}
