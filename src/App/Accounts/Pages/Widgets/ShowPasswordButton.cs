using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Accounts;

/// <summary>The eye in a password field: shows the text plain, and hides it again.</summary>
public sealed class ShowPasswordButton : Component
{
    MyInputField? _inputField;
    bool isShow;

    protected override void OnCreate()
    {
        _inputField = Node.GetInParents<MyInputField>();
        if (_inputField is null) Debuger.LogError("ShowPasswordButton _inputField null");
        else if (Node.Get<Button>() is not { } button) Debuger.LogError("ShowPasswordButton _button null");
        else button.Click += OnShowPasswordBtnClick;
    }

    /// <summary>The next password on this page may be somebody else's.</summary>
    protected override void OnDisable()
    {
        if (isShow && !Destroyed) OnShowPasswordBtnClick();
    }

    void OnShowPasswordBtnClick()
    {
        isShow = !isShow;
        _inputField!.Password = !isShow;
        _inputField.UpdateInputLabel();
        Node.Get<States>()?.Set("plain", isShow);
    }
}
