/*
 * Sends a colour to the robot's light and edits two tables in GlobeValue, one for the players'
 * robots and one for their names. Sliders are the input: each group's handlers read all three
 * channels through ColorOf, then update the preview or the table. SetBattleRGB goes the other way,
 * from the tables to the sliders. Edits stay in memory until BattleColorFile saves them, and
 * reading the file is followed by a reload of the sliders.
 */
using Engine;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Tools;

/// <summary>Sets the robot's light, and edits the colours that each player's robot and name have in battles.</summary>
public sealed class ViewRGBLight : UITool
{
    /// <summary>
    /// Beginnings of slider names, to which the channel's letter is added: "SingleNode" and "R"
    /// give "SingleNodeR".
    /// </summary>
    const string Single = "SingleNode", Robot = "BattleRobotNode", Player = "BattlePlayerNode";

    readonly IControl mController = ControllerFactory.Current;

    /// <summary>
    /// Counted from 1 as the user sees it, while the tables start at 0; hence the subtraction at
    /// each lookup.
    /// </summary>
    int CurrentPlayerNum = 1;

    public override string GetName() => "RGB设置";

    protected override void OnCreate()
    {
        mController.PullValue(ZylVyrmekSystemGameColorConfig, (Color color) =>
        {
            // The answer may come after the page has gone, when its sliders can't be touched any
            // more.
            if (Destroyed) return;
            SetSliders(Single, color);
            SetSinglePreViewColor();
        });
        SetBattleRGB();
    }

    void OnSingleNodeRValueChanged() => SetSinglePreViewColor();
    void OnSingleNodeGValueChanged() => SetSinglePreViewColor();
    void OnSingleNodeBValueChanged() => SetSinglePreViewColor();

    void OnBattleRobotColorRNodeValueChanged() => OnRobot();
    void OnBattleRobotColorGNodeValueChanged() => OnRobot();
    void OnBattleRobotColorBNodeValueChanged() => OnRobot();

    void OnBattlePlayerColorRNodeValueChanged() => OnPlayer();
    void OnBattlePlayerColorGNodeValueChanged() => OnPlayer();
    void OnBattlePlayerColorBNodeValueChanged() => OnPlayer();

    void SetCurrentPlayerNum(float number)
    {
        CurrentPlayerNum = (int)number;
        SetBattleRGB();
    }

    /// <summary>
    /// Paints the sample and also sends the colour, so each move of a slider reaches the light, as
    /// does the colour loaded in OnCreate.
    /// </summary>
    void SetSinglePreViewColor()
    {
        In<Image>("SingleColorNode/Color").Color = ColorOf(Single);
        mController.SendRobotColor(ColorOf(Single));
    }

    /// <summary>Loads the chosen player, and writes nothing back.</summary>
    void SetBattleRGB()
    {
        SetSliders(Robot, GlobeValue.CommonRobotColors[CurrentPlayerNum - 1]);
        SetSliders(Player, GlobeValue.CommonPlayerUIColors[CurrentPlayerNum - 1]);
        ShowTables();
    }

    /// <summary>
    /// Stores the colour and tries it on the robot's light. OnPlayer only stores, as a name's
    /// colour has no light to show it.
    /// </summary>
    void OnRobot()
    {
        GlobeValue.CommonRobotColors[CurrentPlayerNum - 1] = ColorOf(Robot);
        mController.SendRobotColor(ColorOf(Robot));
        ShowTables();
    }

    void OnPlayer()
    {
        GlobeValue.CommonPlayerUIColors[CurrentPlayerNum - 1] = ColorOf(Player);
        ShowTables();
    }

    /// <summary>
    /// Save gives no result, so reaching the return means success; a failure arrives as an
    /// exception, which Tell catches.
    /// </summary>
    void OnSaveButtonClick() => Tell("保存成功", "保存失败", static () =>
    {
        BattleColorFile.Save();
        return true;
    });

    void OnReadButtonClick()
    {
        Tell("读取成功", "读取失败", BattleColorFile.Read);
        // Runs after a failed read too, and then shows what the tables hold.
        SetBattleRGB();
    }

    static void Tell(string success, string failure, Func<bool> attempt)
    {
        // Stays false if the attempt throws, so file and access errors end in the failure toast.
        // Other exceptions pass on to the caller.
        bool succeeded = false;
        try { succeeded = attempt(); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { Debuger.LogWarning(error.Message); }
        Toast.MakeMessage(succeeded ? success : failure, succeeded ? ToastSheme.Sucess : ToastSheme.Error);
    }

    void ShowTables()
    {
        ShowTable(GlobeValue.CommonRobotColors, "RobotColorsNode", "BattleColorNode");
        ShowTable(GlobeValue.CommonPlayerUIColors, "PlayerColorsNode", "BattlePlayerColorNode");
    }

    void ShowTable(Color[] table, string all, string current)
    {
        // Images are numbered from 1: "Color1" shows table[0].
        for (int n = 1; n <= BattleColorFile.Players; n++) In<Image>($"{all}/Color{n}").Color = table[n - 1];
        In<Image>($"{current}/Color").Color = table[CurrentPlayerNum - 1];
        Show($"{current}/Color", CurrentPlayerNum);
    }

    Color ColorOf(string rows) => new((byte)Whole($"{rows}R"), (byte)Whole($"{rows}G"), (byte)Whole($"{rows}B"));

    void SetSliders(string rows, Color color)
    {
        // Silent, because three single moves would otherwise run the handlers with a colour only
        // partly loaded.
        foreach (var (channel, value) in "RGB".Zip([color.R, color.G, color.B])) In<Slider>($"{rows}{channel}").SetSilently(value);
    }
}
