using Engine;

namespace Wheelhouse.Accounts;

/// <summary>A tab of the account with figures about its user. No page has these tabs, and nothing fills them.</summary>
/// <param name="fields">The paths of what it shows.</param>
public abstract class UIAccountBase(int id, string name, string[] fields) : Component
{
    protected static readonly string[] Figures =
        ["TotalPoints/ContentText", "PointsRank/ContentText", "Wins/ContentText", "PlayTime/ContentText", "ProgramCount/ContentText"];

    public int ID => id;

    /// <summary>The page's fields by their paths, once <see cref="InitUI"/> has looked them up.</summary>
    public Dictionary<string, Node> Fields { get; private set; } = [];

    public string GetName() => name;

    public void InitUI() => Fields = fields.ToDictionary(static path => path, path => Node[path]);
}

/// <summary>How far the user has come.</summary>
public sealed class UIAccountBaseMileage() : UIAccountBase(0, "我的里程", Figures);

/// <summary>How the user appears in battles.</summary>
public sealed class UIAccountBaseBattle()
    : UIAccountBase(1, "对战", ["Avatar", "NameInputField", "SexToggleGroup/BoyToggle", "SexToggleGroup/GirlToggle", "ChooseAvatarPanel"]);

/// <summary>What the user has programmed.</summary>
public sealed class UIAccountBasePrograme() : UIAccountBase(2, "程序", Figures);
