using Engine;

namespace Wheelhouse.Frame;

/// <summary>Steps through a few values by a button on each side; after the last comes the first.</summary>
public sealed class ButtonSelect : Component
{
    [At("Text")] readonly Text text = null!;

    /// <summary>The user chose another value.</summary>
    public event Action? Changed;

    public string[] Nodes { get; set; } = [];

    /// <summary>Text keys to show in place of the values, where they are words.</summary>
    public string[] LanguagesNodes { get; set; } = [];

    /// <summary>The place of the value.</summary>
    public int mCurrSelect { get; set { field = value; Show(); } }

    public string Select => Nodes[mCurrSelect];

    public void OnButtonSelect(bool forward)
    {
        mCurrSelect = (mCurrSelect + (forward ? 1 : Nodes.Length - 1)) % Nodes.Length;
        Scene.PlayStep((float)mCurrSelect / Math.Max(1, Nodes.Length - 1));
        Changed?.Invoke();
    }

    protected override void OnCreate() => Show();

    void Show()
    {
        if (text is null || Nodes.Length + LanguagesNodes.Length == 0) return;
        if (LanguagesNodes.Length > 0) text.Key = LanguagesNodes[mCurrSelect];
        else text.Value = Select;
    }
}
