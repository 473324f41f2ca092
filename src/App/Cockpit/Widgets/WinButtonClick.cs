using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Cockpit;

/// <summary>Lets a key, a mouse button or a gamepad's button press the button on its node, as long as a pointer could.</summary>
public sealed class WinButtonClick : Component
{
    public enum ClickType { EKeyDown, EMouseButtonRightDown }

    [At(".")] readonly Button mButton = null!;
    Node? mTextObj;

    /// <summary>
    /// The key that presses the button. It goes by its place, as the keys that drive do, so that no layout lets the two meet.
    /// </summary>
    public Key KeyCode { get; set; }
    public PadButton? PadButton { get; set; }

    /// <summary>Whether a cap below the button tells what to press.</summary>
    public bool IsShowInfo { get; set; }

    public bool ButtonisCanClick => mButton is { Usable: true } && isCanClick();

    ClickType mClickType => KeyCode == Key.MouseRight ? ClickType.EMouseButtonRightDown : ClickType.EKeyDown;

    bool KeyWentDown => KeyCode switch
    {
        Key.Return or Key.KeypadEnter => Scene.Input.WentDown(Key.Return) || Scene.Input.WentDown(Key.KeypadEnter),
        // A resting finger can count as a right click
        _ when mClickType == ClickType.EMouseButtonRightDown => Scene.Input.WentDown(KeyCode) && Scene.Input.Touches.Count == 0,
        _ => Scene.Input.WentDown(Scene.Input.KeyAt(KeyCode)),
    };

    /// <summary>Presses a button for a gamepad: not while it is hidden or disabled, nor one with a shortcut while it is covered.</summary>
    public static void ButtonInvoke(Button button)
    {
        if (button.Node.Get<WinButtonClick>() is null or { ButtonisCanClick: true }) button.Press();
    }

    public string GetKeyCodeText() => KeyCap.Name(KeyCode);

    /// <summary>Whether nothing covers the button.</summary>
    bool isCanClick()
    {
        if (Scene.Focus.IsReachable(Node)) return true;
        var hits = Scene.Pointers.HitAll(new(Node.WorldPosition.X, Node.WorldPosition.Y));
        for (int i = 0; i < hits.Count; i++) Debuger.Log($"{hits[i].Name}碰撞体信息:index:{i} depth:{hits.Count - 1 - i}");
        if (hits.Count > 0) Debuger.Log($"被遮挡:{hits[0].Name}");
        return false;
    }

    protected override void OnCreate()
    {
        if (!IsShowInfo) return;
        mTextObj = Scene.Open("ShortcutLabel", Node);
        mTextObj["Keys/Mouse"].Active = mClickType == ClickType.EMouseButtonRightDown;
        mTextObj["Keys/Cap"].Active = KeyCode is not (Key.None or Key.MouseRight);
        mTextObj.Get<KeyCap>("Keys/Cap").Place = KeyCode;
        mTextObj["Pad/Cap"].Active = PadButton is not null;
        mTextObj.Get<Text>("Pad/Cap/Label").Value = PadButton switch
        {
            Engine.PadButton.LeftShoulder => "LB",
            Engine.PadButton.RightShoulder => "RB",
            Engine.PadButton.Up => "↑",
            Engine.PadButton.Down => "↓",
            Engine.PadButton.Left => "←",
            Engine.PadButton.Right => "→",
            var other => $"{other}",
        };
        this.Bus(CommonEventID.Event_RobotEnterFPV, OnIsInFPV);
        OnIsInFPV(StandaloneControl.IsShowkeyboardShortcuts);
    }

    /// <summary>Shows the cap when a view of the robot is entered. When one is left, another may still lie beneath it.</summary>
    void OnIsInFPV(bool entered) => mTextObj?.Active = entered || StandaloneControl.IsShowkeyboardShortcuts;

    protected override void OnUpdate(float seconds)
    {
        // The Escape that has just closed a page isn't meant for the one beneath
        if (Scene.Focus.Acted) return;
        if (KeyWentDown || PadButton is { } pad && Scene.Input.WentDown(pad)) ButtonInvoke(mButton);
    }
}
