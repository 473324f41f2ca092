/*
 * Runs the base view on the code page and announces the program list after the base has subscribed
 * and started loading.
 */
using Wheelhouse.Frame;
using Wheelhouse.Lab.Store;
using Wheelhouse.Lab.Web;

namespace Wheelhouse.Lab.Views;

/// <summary>The user's own programs.</summary>
public sealed class ModuleCodeView() : ModuleBaseView(WebPageType.CodePage, back: VirtualControlEvent.GoProgramListMenu)
{
    protected override void OnEnable()
    {
        base.OnEnable();
        EventMachine.SendEvent(LABEventID.EnterProgramList);
    }
}
