using System.Text;
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;

namespace Wheelhouse.Connection;

/// <summary>A field for the name or the password of a network. A line below it says when a pairing code can't hold the text.</summary>
public sealed class WiFiField : Component
{
    /// <summary>Enter was pressed, or Done on the keys for a gamepad.</summary>
    public event Action? Done;

    /// <summary>The focus has gone on, and the field holds a text that fits.</summary>
    public event Action? Left;

    public bool IsName { get; set; }

    /// <summary>What is typed in the field. It can be set while the field is hidden.</summary>
    public string Value { get => Input.Value; set => Input.Value = value; }

    /// <summary>Whether it holds a text, or somebody is about to write one.</summary>
    public bool IsUsed => Value != "" || HasFocus;

    InputField Input => Node.Get<InputField>()!;

    /// <summary>Its eye and the screen's keys belong to it.</summary>
    bool HasFocus => Scene.Focus.Current?.Node is { } focused
        && (focused.GetInParents<WiFiField>() == this || focused.GetInParents<ScreenKeyboard>() != null);

    public void Focus() => Scene.Focus.Set(Input);

    /// <summary>Whether the text fits into a code. If not, the field says why and takes the focus.</summary>
    public bool Check()
    {
        string? problem = FindProblem();
        Show(problem);
        if (problem is not null) Focus();
        return problem is null;
    }

    protected override void OnCreate()
    {
        Input.Changed += _ => Show(null);
        Input.Submitted += _ => Done?.Invoke();
        Input.Ended += _ => OnEnded();
        Input.KeysWanted += () => ScreenKeyboard.Open(Input, Node.GetInParents<ConnectionLayout>()!.Node, () => Done?.Invoke());
    }

    protected override void OnEnable() => Show(null);

    string? FindProblem()
    {
        int bytes = Encoding.UTF8.GetByteCount(Value);
        if (!IsName) return bytes > PairingCode.LongestPassword ? "connection_password_long" : null;
        return bytes == 0 ? "connection_name_empty"
            : bytes > PairingCode.LongestName ? "connection_name_long"
            : null;
    }

    /// <summary>Who passes through the empty field has written nothing.</summary>
    void OnEnded()
    {
        if (Node.Shown && Value != "" && !HasFocus && FindProblem() is null) Left?.Invoke();
    }

    void Show(string? problem)
    {
        Node.Get<States>()!.Set("wrong", problem is not null);
        if (problem is not null) Node.Get<Text>("Problem").Key = problem;
    }
}
