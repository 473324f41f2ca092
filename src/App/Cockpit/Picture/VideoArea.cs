using System.Numerics;
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Cockpit;

/// <summary>Gives its node the size that the live picture has in the parent: covering it, or whole if the user wants to see all.</summary>
public sealed class VideoArea : Component
{
    /// <summary>Whether the node covers only the part of the picture that is seen, and nothing of it sticks out of the parent.</summary>
    public bool Seen { get; set; }

    public bool IsFullDisplay { get; private set; }

    /// <summary>Covers the parent, or shows all of the picture, until the user's setting is assigned again.</summary>
    public void SetFPVSize(bool fullDisplay)
    {
        IsFullDisplay = fullDisplay;
        Fit();
    }

    protected override void OnCreate()
    {
        this.Watch(UserSettings.FPVFullDisplay, SetFPVSize);
        Node.AnchorMin = new(0.5f);
        Node.AnchorMax = new(0.5f);
        Node.Pos = default;
        SetFPVSize(UserSettings.FPVFullDisplay.Value);
    }

    /// <summary>The parent may have another size than when the node was hidden, and this frame is drawn before the next update.</summary>
    protected override void OnEnable() => Fit();

    protected override void OnLateUpdate(float seconds) => Fit();

    void Fit()
    {
        var room = Node.Parent!.Size;
        var size = Common.GetFPVSize(IsFullDisplay, room);
        Node.Size = Seen ? Vector2.Min(size, room) : size;
    }
}
