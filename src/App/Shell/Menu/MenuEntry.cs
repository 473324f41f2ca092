using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Shell;

/// <summary>A large button that enters a module, after half a second in which it shows that it was chosen.</summary>
public sealed class MenuEntry : Button
{
    [At("Text")] readonly Text text = null!;
    [At("Fill")] readonly Node fill = null!;
    [At(".")] readonly States looks = null!;
    [At(".")] readonly Animator animator = null!;

    public ModuleType Module { get; private set; }

    /// <summary>Makes a copy of the template's entry into one of its own.</summary>
    public void Show(ModuleType module)
    {
        string name = module.ToString()["MT_".Length..];
        Module = module;
        Node.Name = $"ButtonEnter{name}";
        Node.Active = true;
        text.Key = $"mainnenu_{name}_desc";
        looks.Set(name, true);
        Interactable = ModuleSystems.Find(module) is not null;
    }

    /// <summary>Whether this is the next step.</summary>
    internal bool Selected { set => looks.Set("selected", value); }

    /// <summary>Fills the part between two heights, counted in entries from the upper edge. The rest is left to the neighbours.</summary>
    internal void Fill(float top, float bottom)
    {
        top = Math.Max(top, 0);
        bottom = Math.Min(bottom, 1);
        fill.Active = bottom > top;
        fill.AnchorMin = new(0, 1 - bottom);
        fill.AnchorMax = new(1, 1 - top);
    }

    public override void HoverBegin()
    {
        base.HoverBegin();
        if (Usable) Scene.Focus.Set(this);
    }

    public override void FocusBegin()
    {
        base.FocusBegin();
        Node.GetInParents<MenuEntries>()?.Select(this);
    }

    protected override void OnPress()
    {
        if (GlobeValue.VersionComparison != 0)
        {
            EventMachine.SendEvent(CommonEventID.Event_Logic_VersionComparisonInfoShow, false);
            return;
        }
        animator.Play("Selected");
        Waitting.ShowWaitting();
        ClockMachine.It.CreateClock(0.5f, Enter);
    }

    void Enter()
    {
        Waitting.CloseWitting();
        EventMachine.SendEvent(CommonEventID.Event_Logic_EnterModule, Module);
    }
}
