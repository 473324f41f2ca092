using Engine;
using Wheelhouse.Frame;
using Wheelhouse.Lab.Web;

namespace Wheelhouse.Lab.Views;

/// <summary>Three cards that say what the lab can do.</summary>
public sealed class ModuleIntroductionView : Component
{
    protected override void OnCreate() => this.Bus(VirtualControlEvent.GoHome, () => Node.Active = false);

    void OnBackButtonCLick() => EventMachine.SendEvent(VirtualControlEvent.GoHome);
}
