using Engine;

namespace Wheelhouse.Accounts;

/// <summary>A row of fields for one character each; a change in one leads on to the next.</summary>
public sealed class VerificationCodeInputFields : Component
{
    InputField[] _inputFields = [];

    public string VerificationCodeString => string.Concat(_inputFields.Select(input => input.Value));

    /// <summary>Takes in the fields that are below it now.</summary>
    public void Init()
    {
        foreach (var input in _inputFields) input.Changed -= OnChanged;
        _inputFields = [.. Node.GetAll<InputField>()];
        foreach (var input in _inputFields) input.Changed += OnChanged;
    }

    public void ClearAll()
    {
        foreach (var input in _inputFields) input.SetSilently("");
    }

    public void SetFocusAt(int index)
    {
        if (index >= 0 && index < _inputFields.Length) Scene.Focus.Set(_inputFields[index]);
    }

    protected override void OnCreate() => Init();

    void OnChanged(string text)
    {
        if (Array.FindIndex(_inputFields, input => input.Editing) is >= 0 and var edited) SetFocusAt(edited + 1);
    }
}
