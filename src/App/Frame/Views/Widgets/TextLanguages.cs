using Engine;

namespace Wheelhouse.Frame;

/// <summary>Keeps the text beside it in the current language, by its key or with the help of whoever composes it.</summary>
public sealed class TextLanguages : Component
{
    [At(".")] readonly Text mText = null!;
    Action? mChangeCallback;

    public string Key { set => mText.Key = value; }

    /// <summary>Sets what writes a text made of a key and values. It is called now and whenever the language has changed.</summary>
    public void SetChangeCallback(Action? action)
    {
        mChangeCallback = action;
        action?.Invoke();
    }

    protected override void OnCreate() => Languages.mListener += OnLanguage;
    protected override void OnDestroy() => Languages.mListener -= OnLanguage;

    void OnLanguage() => mChangeCallback?.Invoke();
}
