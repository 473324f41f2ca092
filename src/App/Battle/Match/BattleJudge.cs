namespace Wheelhouse.Battle;

/// <summary>The referee of a match. Every machine has a copy, and the host's decides.</summary>
public abstract class BattleJudge
{
    /// <summary>The steps of a match, in their order.</summary>
    public enum state { Init, ScynPlayer, ScynConfig, ScynBattleInfo, Ready, Playing, GameEnd }

    /// <summary>Whether rooms of a mode can be created and joined.</summary>
    public static bool Knows(string mode) => Application.Current.Scene.Templates.Has(JudgeTemplate(mode));

    internal static string JudgeTemplate(string mode) => $"BattleJudge/Battle{mode}/BattleJudge{mode}";
}
