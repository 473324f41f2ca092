using System.Numerics;
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Cockpit;

/// <summary>Gives its node the size that the live picture has in the parent: covering it, or whole if the user wants to see all.</summary>
public sealed class VideoArea : Component
{
    IDataNode mIsFullDisplayData = null!;

    /// <summary>Only the part that is seen: what would stick out of the parent is left off.</summary>
    public bool Seen { get; set; }

    public bool IsFullDisplay => mIsFullDisplayData.GetValue<bool>();

    protected override void OnCreate()
    {
        mIsFullDisplayData = SettingManager.GetSettingData("Display", "FPVFullDisplay")!;
        mIsFullDisplayData.StartListener(SetFPVSize);
        (Node.AnchorMin, Node.AnchorMax, Node.Pos) = (new(0.5f), new(0.5f), default);
        Fit();
    }

    protected override void OnLateUpdate(float seconds) => Fit();

    protected override void OnDestroy() => mIsFullDisplayData.StopListener(SetFPVSize);

    void SetFPVSize(object? value) => Fit();

    void Fit()
    {
        var room = Node.Parent!.Size;
        var size = Common.GetFPVSize(IsFullDisplay, room);
        Node.Size = Seen ? Vector2.Min(size, room) : size;
    }
}
