using Engine;

namespace Wheelhouse.Frame;

/// <summary>An input field whose page can have its text drawn anew.</summary>
public sealed class MyInputField : InputField
{
    public void UpdateInputLabel() => Show();
}
