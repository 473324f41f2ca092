using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Battle;

/// <summary>A number among a room's settings: the host steps through its values, the others read it.</summary>
public sealed class RoomStepper : Component
{
    [At(".")] readonly States looks = null!;
    [At("ButtonSelect")] readonly ButtonSelect selector = null!;

    /// <summary>The host chose another value.</summary>
    public event Action? Changed;

    public int First { get; set; }
    public int Last { get; set; }

    /// <summary>The factor by which a value is shown.</summary>
    public int Factor { get; set; } = 1;

    /// <summary>The key of a text in which "XXX" stands for the number; empty for the number alone.</summary>
    public string Unit { get; set; } = "";

    public int Value => First + selector.mCurrSelect;

    public void Show(int value, bool editable)
    {
        selector.mCurrSelect = Math.Clamp(value, First, Last) - First;
        looks.Set("editable", editable);
    }

    protected override void OnCreate()
    {
        selector.Changed += () => Changed?.Invoke();
        selector.Node["Text"].Add<TextLanguages>().SetChangeCallback(WriteValues);
    }

    void WriteValues()
    {
        string unit = Unit == "" ? "XXX" : Languages.GetTextByKey(Unit);
        var values = Enumerable.Range(First, Last - First + 1);
        selector.Nodes = [.. values.Select(value => unit.Replace("XXX", MatchTexts.Number(value * Factor)))];
        selector.mCurrSelect = selector.mCurrSelect;   // shows it anew
    }
}
