using Engine;
using Wheelhouse.Control;
using Wheelhouse.Frame;

namespace Wheelhouse.Lab.Web;

/// <summary>Carries out one family of a page's messages, and stops what it has started when the page says so.</summary>
public abstract class VirtualMessageAbstraction
{
    protected VirtualMessageAbstraction() => EventMachine.Register(VirtualControlEvent.Stop, Stop);

    public IControl? mControl { get; init; }
    public ZylWebViewObject? webView { get; init; }

    /// <summary>The robot to command; null unless it is linked.</summary>
    protected IControl? Robot => mControl is { IsConnect: true } ? mControl : null;

    public virtual void OnDestroyAbstraction() => EventMachine.Unregister(VirtualControlEvent.Stop, Stop);

    public virtual void OnReceivedMessage(VirtualWebMessage message) { }

    public virtual void Stop() { }

    protected void ContinueNextStep() => webView?.EvaluateJS(PageScripts.ContinueNextStep);

    protected static Color ColorOf(VirtualWebMessage message) =>
        message["color"] is ['#', ..] text && Color.TryParse(text, out var color) ? color : Color.Black;
}
