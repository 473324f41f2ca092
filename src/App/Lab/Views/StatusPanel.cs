/*
 * Shows the robot's reports as text and keeps one cell for each variable and list of the running
 * program. OnEnable clears the panel, subscribes, and then passes in the present connection state.
 * Numbers go through Show, which compares tenths before it writes. The first report of a run that
 * isn't idle rebuilds the cells from the program being edited, and later ones fill them by name or
 * by place. OnDisable ends the subscriptions.
 */
using System.Globalization;
using System.Numerics;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Control;
using Wheelhouse.Frame;
using Wheelhouse.Lab.Store;
using Wheelhouse.Lab.Web;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Lab.Views;

/// <summary>The robot's mode, speed and angles, and the variables and lists of the program that runs.</summary>
public sealed class StatusPanel : Component
{
    const string FirstPersonMode = "lab_module_device_mode_fpv", SpeedUnit = " m/s", AngleUnit = "°";

    /// <summary>
    /// What blocks put before the names of their variables and lists. In front of a Python program's own names the panel puts it.
    /// </summary>
    const string VariablePrefix = "variable_", ListPrefix = "list_";

    [At("Scroll View/Viewport/Content/ModeCell/ValueText")] readonly Text mMode = null!;
    [At("Scroll View/Viewport/Content/SpeedCell/ValueText")] readonly Text mSpeed = null!;
    [At("Scroll View/Viewport/Content/PitchCell/ValueText")] readonly Text mPitch = null!;
    [At("Scroll View/Viewport/Content/YawCell/ValueText")] readonly Text mYaw = null!;
    [At("VariablePanel/Scroll View/Viewport/Content/VariableCell")] readonly Node VariableCellSample = null!;
    [At("VariablePanel/Scroll View/Viewport/Content/ListCell")] readonly Node ListCellSample = null!;
    [At("VariablePanel/Empty")] readonly Node mEmpty = null!;

    readonly IControl mController = ControllerFactory.Current;
    /// <summary>
    /// The cells of variables and lists together, by prefixed name. The prefix keeps a variable and
    /// a list of the same name apart.
    /// </summary>
    readonly Dictionary<string, Node> mCells = [];

    /// <summary>The tenths that each number shows, so that a report without a change makes no new text.</summary>
    readonly Dictionary<Text, int> mShown = [];
    Subscriptions mWhileShown = null!;
    /// <summary>
    /// The current program's names in its own order, which gives the places in a report their
    /// meaning.
    /// </summary>
    List<string> variableNamesList = [], variableListNamesList = [];
    /// <summary>
    /// Whether the last state report was other than idle. A change from false to true marks the
    /// start of a run.
    /// </summary>
    bool isRuningBlock;

    /// <summary>Shows a report in the form "{21:yaw,22:pitch,24:speed}", all in tenths.</summary>
    public void OnVyrmekSystemAttitudeInfo(string attitude)
    {
        // "{21:153,24:7}" shows a yaw of 15.3° and a speed of 0.7 m/s. Braces become blanks, which
        // the trimming removes. A pair without exactly one colon, or whose value isn't a whole
        // number, is skipped and the others still count.
        foreach (string pair in attitude.Replace('{', ' ').Replace('}', ' ').Split(','))
        {
            if (pair.Split(':', StringSplitOptions.TrimEntries) is not [var key, var value]
                || !int.TryParse(value, CultureInfo.InvariantCulture, out int tenths))
            {
                continue;
            }
            if (key == "24") Show(mSpeed, tenths, SpeedUnit);
            else if (key is "21" or "22") Show(key == "21" ? mYaw : mPitch, tenths, AngleUnit);
        }
    }

    protected override void OnCreate() => mWhileShown = new(mController);

    protected override void OnEnable()
    {
        Clear();
        mWhileShown.Robot(ZylVyrmekSystemConnection, OnRobotIsConnect);
        mWhileShown.Robot(ZylVyrmekChassisMode, OnVyrmekChassisMode);
        mWhileShown.Robot(ZylVyrmekChassisSpeed, OnVyrmekChassisSpeed);
        mWhileShown.Robot(ZylGimbalAttitude, OnGimbalAttitude);
        mWhileShown.Robot(ZylVyrmekSystemScratchState, OnIsScratchRunning);
        mWhileShown.Bus(VirtualControlEvent.GoProgramListMenu, OnBackToListPanel);
        mWhileShown.Bus(VirtualControlEvent.GoGuideMenu, OnBackToListPanel);
        mWhileShown.Bus(VirtualControlEvent.RunBlock, static () => Debuger.Log("statuspanel----->开始运行block"));
        OnRobotIsConnect(mController.IsConnect);
    }

    protected override void OnDisable() => mWhileShown.Dispose();

    void OnRobotIsConnect(bool connected)
    {
        if (connected) mController.PullValue(ZylGimbalAttitude, OnGimbalAttitude);   // one that stands still reports nothing
        else Clear();
    }

    void Clear()
    {
        OnBackToListPanel();
        isRuningBlock = false;
        // Must go together with the texts set below. If the old tenths stayed, a next report with
        // the same number would be taken for shown and the text would remain at 0.
        mShown.Clear();
        mMode.Key = FirstPersonMode;
        mSpeed.Value = $"0{SpeedUnit}";
        mPitch.Value = "0";
        mYaw.Value = "0";
    }

    void OnVyrmekChassisMode(ZylChassisModeParamValue chassis)
    {
        int current = (int)chassis.current_mode;
        // An unknown mode is logged but still gets a text, that of the first person mode, which
        // 16, 17 and 255 share.
        if (current is not (0 or 1 or 2 or 16 or 17 or 255)) Debuger.LogError($"StatusPanel----->unsuported chassis mode:{current}");
        mMode.Key = current switch
        {
            0 => "lab_module_device_mode_free",
            1 => "lab_module_device_mode_chassisfollowsgimbal",
            2 => "lab_module_device_mode_gimbalfollowschassis",
            _ => FirstPersonMode,
        };
    }

    /// <summary>
    /// The speed is the length of the three parts, without a sign: (3, -4, 0) gives 50 tenths, "5.0
    /// m/s".
    /// </summary>
    void OnVyrmekChassisSpeed(float x, float y, float z) => Show(mSpeed, StatusTexts.Tenths(new Vector3(x, y, z).Length()), SpeedUnit);

    /// <summary>A simulated robot doesn't report the yaw against the chassis.</summary>
    void OnGimbalAttitude(float up, float direction, float roll, float? yawOpposite)
    {
        Show(mPitch, StatusTexts.Tenths(up), AngleUnit);
        Show(mYaw, StatusTexts.Tenths(yawOpposite ?? mController.GetGimbalAttitude().YawOpposite), AngleUnit);
    }

    void Show(Text text, int tenths, string unit)
    {
        if (mShown.TryGetValue(text, out int before) && before == tenths) return;
        mShown[text] = tenths;
        text.Value = StatusTexts.OfTenths(tenths, unit);
    }

    void OnBackToListPanel()
    {
        foreach (var cell in mCells.Values) cell.Destroy();
        mCells.Clear();
        mEmpty.Active = true;
    }

    /// <summary>The last values stay when the program has ended.</summary>
    void OnIsScratchRunning(ZylScratchState state, string? guid, string? blockId,
        List<ZylScratchVariableInfo>? variables, List<ZylScratchListVariableInfo>? lists)
    {
        var program = ZylLabManager.Instance.CurrentEditingProject;
        // Compares with the state before this report, so it must run before the flag is set. It
        // also comes before the check of the guid: the cells are built at the start of any run.
        if (state != ZylScratchState.Idle && !isRuningBlock) InitVariablePanel(program);
        isRuningBlock = state != ZylScratchState.Idle;
        if (!isRuningBlock || program is null) return;
        if (guid is not null && guid != program.GuidNum) return;   // the end of one whose editor has been left, or a skill
        variableNamesList = program.VariableList;
        variableListNamesList = program.ArrayList;
        // Null means that the report says nothing about lists, so their cells keep what they show.
        // The same goes for variables.
        if (lists is not null) UpdateLists(lists);
        if (variables is not null) UpdateVariableValue(variables);
    }

    /// <summary>
    /// Gives each of the program's names a cell before values arrive, lists above variables.
    /// Without a program the panel stays empty.
    /// </summary>
    void InitVariablePanel(ZylScratchProject? program)
    {
        OnBackToListPanel();
        if (program is null)
        {
            Debuger.Log("statusPanel----->:CurrentEditingProject为空");
            return;
        }
        foreach (string name in program.ArrayList) AddCell(ListCellSample, name).Get<StatusListCell>()!.UpdateListValues(name, []);
        foreach (string name in program.VariableList) VariableText(name);
    }

    /// <summary>An empty list is reported as one entry at a negative place.</summary>
    void UpdateLists(List<ZylScratchListVariableInfo> entries)
    {
        foreach (var list in entries.GroupBy(static entry => entry.listIndex))
        {
            string? own = list.First().name;
            // An entry with its own name is a Python list and gets the prefix here. One without is
            // found by its place in the program's lists, and is passed over if there is no such
            // place.
            if ((own is null ? variableListNamesList.ElementAtOrDefault(list.Key) : ListPrefix + own) is not { } name) continue;
            if (own is not null)
            {
                Remove(VariablePrefix + own);   // Python's names may change what they stand for
                if (!mCells.ContainsKey(name)) AddCell(ListCellSample, name);
            }
            // Leaves out the negative entry that stands for an empty list. Its group still exists,
            // so the cell is updated to no elements.
            var elements = list.Where(static entry => entry.variableIndex >= 0).OrderBy(static entry => entry.variableIndex);
            // Only lists with their own names get a missing cell above. A block's list has one
            // from the start of the run, or its values are just logged.
            if (mCells.TryGetValue(name, out var cell))
                cell.Get<StatusListCell>()!.UpdateListValues(name, [.. elements]);
            else Debuger.Log($"StatusPanel:----->推送了初始时变量列表时的没有的数组变量上来,名字为:{name},或者在清除之后又推送了变量上来");
        }
    }

    /// <summary>The robot counts the lists first, then the variables.</summary>
    void UpdateVariableValue(List<ZylScratchVariableInfo> entries)
    {
        // With 2 lists, index 3 is place 1 among the variables, the second one. Index 1 would give
        // -1, which finds no name and is logged.
        var (names, start) = (variableNamesList, variableListNamesList.Count);
        foreach (var entry in entries)
        {
            string shown = entry.text ?? StatusTexts.OfValue(entry.value);
            if (entry.name is { } own)
            {
                // The name may have stood for a list until now, and that cell must not stay beside
                // the new one.
                Remove(ListPrefix + own);
                VariableText(VariablePrefix + own).Value = shown;
            }
            else if (names.ElementAtOrDefault(entry.index - start) is { } name)
            {
                VariableText(name).Value = shown;
            }
            else
            {
                Debuger.LogError($"StatusPanel:----->数组越界，变量名数组长度为:{names.Count}  当前访问的变量index为:{entry.index} startIndex:{start}");
            }
        }
    }

    void Remove(string name)
    {
        if (mCells.Remove(name, out var cell)) cell.Destroy();
    }

    /// <summary>
    /// Finds the value text of a variable and makes the cell if there is none, so a caller may use
    /// it for a new name as well.
    /// </summary>
    Text VariableText(string name)
    {
        if (!mCells.TryGetValue(name, out var cell))
        {
            cell = AddCell(VariableCellSample, name);
            cell.Get<Text>("Key").Value = StatusTexts.WithoutPrefix(name, VariablePrefix);
        }
        return cell.Get<Text>("Value");
    }

    /// <summary>
    /// The name must not have a cell yet: the entry would be overwritten and the old node would
    /// stay on the screen, out of reach of Remove and OnBackToListPanel.
    /// </summary>
    Node AddCell(Node sample, string name)
    {
        var cell = mCells[name] = sample.Clone();
        cell.Name = name;
        cell.Active = true;
        mEmpty.Active = false;
        return cell;
    }
}
