using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Accounts;

/// <summary>A card with the players' pictures. Enter marks one, and Enter again takes it.</summary>
public sealed class AvatarPicker : Component
{
    [At(".")] readonly ToggleGroupSelect avatars = null!;
    [At("Panel/OkButton")] readonly Button take = null!;

    public event Action<int>? Chosen;

    /// <param name="avatar">The one that is marked at first; -1 for none.</param>
    public void Open(int avatar)
    {
        Node.Active = true;
        avatars.selectID = avatar;
        Scene.Focus.Set(Node.GetAll<Toggle>().ElementAt(Math.Max(0, avatar)));
    }

    protected override void OnCreate()
    {
        foreach (var avatar in Node.GetAll<Toggle>()) avatar.Click += () => Scene.Focus.Set(take);
    }

    void OnAvatarSelectGroupOkButtonClcik()
    {
        Node.Active = false;
        if (avatars.selectID >= 0) Chosen?.Invoke(avatars.selectID);
    }

    void OnAvatarSelectGroupCancelButtonClcik() => Node.Active = false;
}
