using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Tools.Samples;

/// <summary>Tries out the order of pointer events: it logs each.</summary>
public sealed class ButtonTest : Component, IPress, IClick
{
    public void PointerDown(PointerEvent e) => Debuger.Log("OnPress!");
    public void PointerUp(PointerEvent e) => Debuger.Log("OnUp!");
    public void Click(PointerEvent e) => Debuger.Log("OnClick!");
}
