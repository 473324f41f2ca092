using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Shell;

/// <summary>Begins its work the first time that the user allows usage figures, and goes on until the program ends.</summary>
abstract class ConsentedComponent : Component
{
    protected bool _isInitilize { get; private set; }

    /// <summary>Whether the user has agreed. While this is false, nothing may be written.</summary>
    protected bool IsAllowed => UserSettings.ProductImprove.Value;

    protected abstract void Initilize();

    protected override void OnStart()
    {
        this.Watch(UserSettings.ProductImprove, _ => OnEnableAnalytic());
        OnEnableAnalytic();
    }

    void OnEnableAnalytic()
    {
        if (_isInitilize || !IsAllowed) return;
        _isInitilize = true;
        Initilize();
    }
}
