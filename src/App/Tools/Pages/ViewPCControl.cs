using Engine;

namespace Wheelhouse.Tools;

/// <summary>Shows the driving keys, the mouse buttons and the pointer's place, while its switch is on.</summary>
public sealed class ViewPCControl : UITool
{
    static readonly (string Path, Key Key)[] lamps =
    [
        ("KeyPadNode/TextW", Key.W), ("KeyPadNode/TextA", Key.A), ("KeyPadNode/TextS", Key.S), ("KeyPadNode/TextD", Key.D),
        ("MouseClickNode/MouseLeft", Key.MouseLeft), ("MouseClickNode/MouseRight", Key.MouseRight),
    ];

    bool isOn;

    public override string GetName() => "鼠标控制";

    protected override void OnUpdate(float seconds)
    {
        if (isOn) ShowInput();
    }

    void OnToggleValueChanged(bool on)
    {
        isOn = on;
        ShowInput();
    }

    void ShowInput()
    {
        var input = Scene.Input;
        foreach (var (path, key) in lamps) SetHightlight(Row(path), isOn && input.IsHeld(input.KeyAt(key)));
        Show("MouseX", isOn ? (int)input.MousePosition.X : "–");
        Show("MouseY", isOn ? (int)input.MousePosition.Y : "–");
    }

    static void SetHightlight(Node lamp, bool on) => lamp.Get<States>()!.Set("on", on);
}
